import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import MapView, { PROVIDER_GOOGLE } from 'react-native-maps';

import { country, type MapProps, near } from './mapProps';

/** A map that the user moves, with his own position and the way to it. */
export const Map = ({ ref, start, onRest }: MapProps) => {
  const map = useRef<MapView>(null);
  const moved = useRef(Boolean(start));
  const close = { latitudeDelta: near, longitudeDelta: near };
  useImperativeHandle(ref, () => ({
    moveTo: (point) => map.current?.animateToRegion({ ...point, latitudeDelta: near, longitudeDelta: near }, 1000),
  }));
  return (
    <MapView
      ref={map}
      provider={PROVIDER_GOOGLE}
      initialRegion={start ? { ...start, ...close } : country}
      showsUserLocation
      showsMyLocationButton
      style={StyleSheet.absoluteFill}
      onRegionChangeComplete={({ latitude, longitude }) => {
        // the first time it has only been drawn
        if (moved.current) onRest({ latitude, longitude });
        moved.current = true;
      }}
    />
  );
};
