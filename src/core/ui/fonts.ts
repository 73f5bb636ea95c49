import { Poppins_400Regular } from '@expo-google-fonts/poppins/400Regular';
import { Poppins_600SemiBold } from '@expo-google-fonts/poppins/600SemiBold';
import { Poppins_700Bold } from '@expo-google-fonts/poppins/700Bold';
import { Poppins_800ExtraBold } from '@expo-google-fonts/poppins/800ExtraBold';
import { FontDisplay, loadAsync } from 'expo-font';

/** The weights of Poppins and their font names. */
export const typePoppins = {
  regular: 'Poppins-Regular',
  bold: 'Poppins-Bold',
  semibold: 'Poppins-SemiBold',
  extrabold: 'Poppins-ExtraBold',
} as const;

export type PoppinsType = keyof typeof typePoppins;

// a browser would otherwise hide the texts while it fetches the font
const shownMeanwhile = (uri: number) => ({ uri, display: FontDisplay.SWAP });

/** Loads Poppins from the app's own files. Until it is there, and without it, texts show in the phone's font. */
export const loadPoppins = () =>
  loadAsync({
    [typePoppins.regular]: shownMeanwhile(Poppins_400Regular),
    [typePoppins.bold]: shownMeanwhile(Poppins_700Bold),
    [typePoppins.semibold]: shownMeanwhile(Poppins_600SemiBold),
    [typePoppins.extrabold]: shownMeanwhile(Poppins_800ExtraBold),
  }).catch((error: unknown) => console.warn('Poppins', error));
