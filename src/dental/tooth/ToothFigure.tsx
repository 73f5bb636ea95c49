import { Fragment, memo } from 'react';
import Svg, { Path, Polygon, Text } from 'react-native-svg';

import { blank, ink } from '#/dental/look';

import { type Drawing, type Part, type Side, untouched } from './drawing';
import figures from './figures.json';
import type { Tooth } from './teeth';

type Shapes = { surfaces: Partial<Record<Side, string>>; hatching: Partial<Record<Part, string>>; bold: Partial<Record<Part, string>> };
type Symbol = { code: string; size?: number } & (
  | { triangle: Record<Tooth['jaw'], string>; text?: undefined }
  | { text: string; at: Record<Tooth['jaw'], number[]> }
  | { lines: string; text?: undefined }
);
const symbols = figures.symbols as Symbol[];

type Props = {
  kind: Tooth['kind'];
  jaw?: Tooth['jaw'];
  drawing?: Drawing;
  /** Of the conditions found on it; some have a symbol. */
  codes?: readonly string[];
  width: number | string;
  height: number;
};

/** A tooth: a square crown of four or five surfaces, its root towards the other jaw. */
export const ToothFigure = memo(({ kind, jaw = 'top', drawing = untouched, codes = [], ...size }: Props) => {
  const { surfaces, hatching, bold } = figures[kind] as Shapes;
  const { colours } = drawing;
  const found = symbols.filter(({ code }) => codes.includes(code));
  const marks = (part: Part) => (
    <>
      {drawing.hatching[part] && <Path d={hatching[part]} stroke={ink} strokeWidth={2} />}
      {drawing.bold[part] && <Polygon points={bold[part]} fill="none" stroke={ink} strokeWidth={10} />}
    </>
  );
  return (
    <Svg viewBox={figures.viewBox} {...size}>
      <Polygon points={figures.crown} fill="none" stroke={ink} strokeWidth={5} />
      {(Object.keys(surfaces) as Side[]).map((side) => (
        <Fragment key={side}>
          {side === 'bottom' &&
            found.map(
              (symbol) =>
                'triangle' in symbol && (
                  <Polygon
                    key={symbol.code}
                    points={symbol.triangle[jaw]}
                    fill={symbol.code === 'rct' ? ink : 'none'}
                    stroke={ink}
                    strokeWidth={2}
                  />
                ),
            )}
          <Polygon points={surfaces[side]} fill={colours[side] ?? blank} stroke={ink} strokeWidth={2} />
          {marks(side)}
        </Fragment>
      ))}
      {marks('whole')}
      {found.map((symbol) => {
        if ('lines' in symbol) return <Path key={symbol.code} d={symbol.lines} stroke={ink} strokeWidth={15} />;
        if (symbol.text === undefined) return null;
        const [x, y] = symbol.at[jaw];
        return (
          <Text
            key={symbol.code}
            x={x}
            y={y}
            // a phone knows the name only in small letters
            fontFamily="times new roman"
            fontSize={symbol.size ?? 71.15}
            fontWeight={symbol.size ? 'normal' : 'bold'}
            letterSpacing="0.05em"
            fill={ink}
            stroke={ink}
          >
            {symbol.text}
          </Text>
        );
      })}
    </Svg>
  );
});
