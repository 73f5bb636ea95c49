import { ActivityIndicator, Image, type ImageProps, type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { noPicture, pictureLink } from '#/core/cloud/pictures';
import type { Bucket } from '#/core/cloud/storage';
import { useLoaded } from '#/core/hooks/useLoaded';
import { s3KORAConfig } from '#/core/stage/config';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

type Props = Omit<ImageProps, 'source' | 'style'> & {
  imgKey: string;
  config: { customPrefix: { public: string } };
  /** The staff bucket unless told. */
  bucket?: Bucket;
  /** Shown when the storage holds no such picture. */
  uri?: string;
  style?: StyleProp<ImageStyle>;
};

/** A picture of the storage. */
export const S3Image = ({ imgKey, config, bucket = s3KORAConfig().config, uri, style, ...rest }: Props) => {
  const link = useLoaded(config.customPrefix.public + imgKey, async (key) => (await pictureLink(bucket, key).catch(() => noPicture)) ?? '');
  const frame = [style as StyleProp<ViewStyle>, styles.centred];
  if (link === undefined) {
    return (
      <View style={[frame, styles.waiting]}>
        <ActivityIndicator size="small" color={look.brand} />
      </View>
    );
  }
  const address = link || uri;
  if (!address) {
    return (
      <View style={frame}>
        <Icon name="image" size={25} color={look.brand} />
      </View>
    );
  }
  return <Image {...rest} source={{ uri: address }} style={style} />;
};

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  waiting: { borderRadius: look.radius, backgroundColor: 'transparent' },
});
