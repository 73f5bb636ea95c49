import { type PointerEvent, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';

import type { Point } from '#/core/server/maps';
import { Button } from '#/core/ui/Button';

import { country, type MapProps, near } from './mapProps';
import { currentPosition } from './position';

/** Streets and blocks that repeat: a browser needs no maps service to try a choice of place. */
const streets = `url("data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240"><rect width="240" height="240" fill="#e8eef2"/><path d="M0 60h240M0 170h240M70 0v240M180 0v240" stroke="#fff" stroke-width="14"/><path d="M0 115h70M180 100h60M125 60v110" stroke="#fff" stroke-width="7"/><rect x="88" y="78" width="28" height="40" fill="#cfe3c6"/><rect x="198" y="190" width="42" height="50" fill="#cfe3c6"/></svg>',
)}")`;

/** Screen points for one degree, near enough to read streets. */
const scale = 400 / near;

/** A plain picture of a map that moves as a real one does. */
export const Map = ({ ref, start, onRest }: MapProps) => {
  const [centre, setCentre] = useState<Point>(start ?? country);
  const held = useRef<{ x: number; y: number; from: Point }>(undefined);
  const rest = useEffectEvent(onRest);
  const moveTo = (point: Point) => {
    setCentre(point);
    onRest(point);
  };
  useImperativeHandle(ref, () => ({ moveTo }));
  // a real map comes to rest once it is drawn
  useEffect(() => {
    if (start) rest(start);
  }, [start]);

  const at = ({ clientX, clientY }: PointerEvent): Point => {
    const { x, y, from } = held.current!;
    return { latitude: from.latitude + (clientY - y) / scale, longitude: from.longitude - (clientX - x) / scale };
  };
  return (
    <div
      role="application"
      aria-label="Peta"
      style={{
        position: 'absolute',
        inset: 0,
        cursor: 'grab',
        touchAction: 'none',
        backgroundImage: streets,
        backgroundPosition: `${Math.round(-centre.longitude * scale) % 240}px ${Math.round(centre.latitude * scale) % 240}px`,
      }}
      onPointerDown={(event) => {
        event.currentTarget.setPointerCapture(event.pointerId);
        held.current = { x: event.clientX, y: event.clientY, from: centre };
      }}
      onPointerMove={(event) => {
        if (held.current) setCentre(at(event));
      }}
      onPointerUp={(event) => {
        if (!held.current) return;
        moveTo(at(event));
        held.current = undefined;
      }}
    >
      <div style={{ position: 'absolute', top: 12, right: 12 }} onPointerDown={(event) => event.stopPropagation()}>
        <Button place="row" text="Lokasi saya" onPress={() => void currentPosition().then(moveTo, () => undefined)} />
      </div>
    </div>
  );
};
