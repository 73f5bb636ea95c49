/*
 * Plain colours and style objects for the sign-in screens; the white, the title colour and the
 * body font come from the core look, so a change there shows here too.
 */
import { font, look } from '#/core/ui/look';

/** The palette of the sign-in screens. */
export const colorsRole = {
  background1: '#d9f0ff',
  background3: '#1a1917',
};

/** The white card that holds a form. */
export const containerLogin = {
  marginBottom: 20,
  padding: 20,
  borderRadius: 10,
  backgroundColor: look.white,
  elevation: 5,
  boxShadow: '0 2px 10px rgba(0, 0, 0, 0.2)',
};

/**
 * `as const` keeps 'center' a literal; widened to a plain string it would not fit `TextStyle`.
 */
export const prompt = { fontSize: 22, textAlign: 'center', color: '#555' } as const;
export const kindTitle = { fontSize: 17, textAlign: 'center', color: look.deep } as const;
export const loginText = { fontSize: 20, color: look.white };
export const infoText = { ...font.body, color: '#838182' };
export const quietIcon = '#B7AFA3';
