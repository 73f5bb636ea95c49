import { S3Image } from '#/core/cloud/S3Image';
import { s3PELAConfig } from '#/core/stage/config';
import { look } from '#/core/ui/look';

type Props = { ufoto?: string | null; size: number; round?: boolean; /** Shown when there is no photo. */ uri?: string };

/** A trainer's photo: it lies with the patient app's pictures. */
export const TrainerPhoto = ({ ufoto, size, round = false, uri }: Props) => (
  <S3Image
    imgKey={`${s3PELAConfig().folder}/${ufoto ?? ''}.jpeg`}
    config={{ customPrefix: { public: 'foto_zodevuvu/public/' } }}
    bucket={s3PELAConfig().config}
    uri={uri}
    style={{ width: size, height: size, borderRadius: round ? size / 2 : look.radius, backgroundColor: look.soft }}
  />
);
