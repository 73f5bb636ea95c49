import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { type ImagePickerAsset, launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';

import { fileSize, savePhoto } from './files';
import { errand } from './links';
import { requestCameraPermission, requestStoragePermission } from './permissions';

/** The picture keeps its proportions inside `maxWidth` and `maxHeight`. */
export type PictureOptions = {
  maxWidth?: number;
  maxHeight?: number;
  /** 0 to 1. */
  quality?: number;
  /** A photo taken with the camera also goes into the phone's album. */
  saveToPhotos?: boolean;
};

export type Picture = { uri: string; type: string; fileName: string; fileSize: number; width: number; height: number };

export type PickerAnswer = { didCancel: boolean; assets: Picture[] };

const options: PictureOptions = { maxWidth: 500, maxHeight: 500, quality: 1 };

/** What screens hand to the picture picker. */
export const config_imagepicker = {
  title: 'Pilih Gambar',
  takePhotoButtonTitle: 'Ambil Foto...',
  chooseFromLibraryButtonTitle: 'Pilih dari galery...',
  cancelButtonTitle: 'Batal',
  options,
};

/** Asks for camera and storage; gives the settings of the picture picker, or fails with a text for the user. */
export async function addImageLocal(): Promise<typeof config_imagepicker> {
  const camera = await requestCameraPermission();
  const storage = await requestStoragePermission();
  if (camera && storage) return config_imagepicker;
  const missing = [!camera && 'kamera ', !storage && 'penyimpanan '].filter(Boolean).join('dan ');
  throw `Tidak memiliki akses ${missing}!`;
}

/** Takes a photo. Fails when the camera can't be opened. */
export async function launchCamera(wanted: PictureOptions = options): Promise<PickerAnswer> {
  const { assets } = await errand(() => launchCameraAsync({ mediaTypes: 'images' }));
  const answer = await toAnswer(assets, wanted);
  // without room there the photo still does what it was taken for
  const album = wanted.saveToPhotos ? answer.assets.map((photo) => savePhoto(photo.uri, photo.fileName)) : [];
  await Promise.all(album).catch((error: Error) => console.log('photo album:', error.message));
  return answer;
}

/** Lets the user choose a picture of the phone. */
export async function launchImageLibrary(wanted: PictureOptions = options): Promise<PickerAnswer> {
  const { assets } = await errand(() => launchImageLibraryAsync({ mediaTypes: 'images' }));
  return toAnswer(assets, wanted);
}

/** Any picture that the phone can read, as a PNG; both are Base64 texts. */
export async function asPng(base64: string): Promise<string> {
  const picture = await ImageManipulator.manipulate(`data:image/jpeg;base64,${base64.replace(/^data:.*?,/, '')}`).renderAsync();
  return (await picture.saveAsync({ format: SaveFormat.PNG, base64: true })).base64 ?? '';
}

const toAnswer = async (assets: ImagePickerAsset[] | null, wanted: PictureOptions): Promise<PickerAnswer> => ({
  didCancel: !assets,
  assets: await Promise.all((assets ?? []).map((asset) => fit(asset, wanted))),
});

async function fit(asset: ImagePickerAsset, { maxWidth = Infinity, maxHeight = Infinity, quality = 1 }: PictureOptions): Promise<Picture> {
  const png = asset.mimeType === 'image/png';
  const type = png ? 'image/png' : 'image/jpeg';
  const { width, height } = asset;
  const fileName = (asset.fileName ?? `${Date.now()}`).replace(/(\.\w+)?$/, png ? '.png' : '.jpg');
  const fits = width <= maxWidth && height <= maxHeight;
  if (fits && quality === 1 && asset.mimeType === type) {
    return { uri: asset.uri, type, fileName, width, height, fileSize: asset.fileSize ?? (await fileSize(asset.uri)) };
  }
  const picture = ImageManipulator.manipulate(asset.uri);
  if (!fits) picture.resize(width / maxWidth > height / maxHeight ? { width: maxWidth } : { height: maxHeight });
  const saved = await (await picture.renderAsync()).saveAsync({ compress: quality, format: png ? SaveFormat.PNG : SaveFormat.JPEG });
  return { uri: saved.uri, type, fileName, width: saved.width, height: saved.height, fileSize: await fileSize(saved.uri) };
}
