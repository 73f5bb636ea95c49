import { type ReactNode, useCallback, useRef, useState } from 'react';
import { Image, PixelRatio, StyleSheet, Text, View } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import type { Picture } from './pictures';
import { type StampOptions, stampStyle } from './stampStyle';

type Job = {
  picture: Pick<Picture, 'uri' | 'type'>;
  width: number;
  height: number;
  style: ReturnType<typeof stampStyle>;
  done: (uri: string) => void;
  failed: (error: unknown) => void;
};

const sides = ['flex-start', 'center', 'flex-end'] as const;
const side = (part: number) => sides[part * 2];

/** Writes texts on pictures. `view` must be on the screen that uses it: the picture is drawn there, out of sight, and photographed. */
export function useStamp(): { view: ReactNode; stamp: (picture: Pick<Picture, 'uri' | 'type'>, options: StampOptions) => Promise<string> } {
  const [job, setJob] = useState<Job>();
  const frame = useRef<View>(null);

  const stamp = useCallback(async (picture: Pick<Picture, 'uri' | 'type'>, options: StampOptions) => {
    const style = stampStyle(options);
    const { width, height } = await Image.getSize(picture.uri);
    try {
      return await new Promise<string>((done, failed) =>
        setJob({ picture, style, done, failed, width: width * style.scale, height: height * style.scale }),
      );
    } finally {
      setJob(undefined);
    }
  }, []);

  const capture = ({ picture, style, width, height, done, failed }: Job) => {
    const format = picture.type === 'image/png' ? 'png' : 'jpg';
    // the text is laid out with the picture; one more frame and both are drawn
    requestAnimationFrame(() => {
      captureRef(frame, { format, width, height, quality: style.quality, fileName: style.fileName.padEnd(3, '_') }).then(done, failed);
    });
  };

  const view = job && <Stamped key={job.picture.uri} job={job} frame={frame} onDrawn={() => capture(job)} />;
  return { view, stamp };
}

const Stamped = ({ job, frame, onDrawn }: { job: Job; frame: React.RefObject<View | null>; onDrawn: () => void }) => {
  const { picture, style, width, height, failed } = job;
  const points = (pixels: number) => pixels / PixelRatio.get();
  const size = { width: points(width), height: points(height) };
  const strip = {
    alignSelf: style.stripe.wide ? ('stretch' as const) : side(style.horizontal),
    paddingHorizontal: points(style.stripe.x),
    paddingVertical: points(style.stripe.y),
    backgroundColor: style.stripe.color,
  };
  const text = {
    color: style.color,
    fontSize: points(style.size),
    fontWeight: style.weight,
    fontStyle: style.slant,
    textAlign: (['left', 'center', 'right'] as const)[style.horizontal * 2],
  };
  return (
    <View style={styles.hidden} aria-hidden importantForAccessibility="no-hide-descendants" pointerEvents="none">
      <View ref={frame} collapsable={false} style={[size, { justifyContent: side(style.vertical) }]}>
        <Image
          source={{ uri: picture.uri }}
          style={[StyleSheet.absoluteFill, size]}
          fadeDuration={0}
          onLoad={onDrawn}
          onError={() => failed(new Error('the picture could not be read'))}
        />
        <View style={strip}>
          <Text allowFontScaling={false} style={text}>
            {style.text}
          </Text>
        </View>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  hidden: { position: 'absolute', left: -10_000, top: 0 },
});
