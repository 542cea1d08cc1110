import type { AreaTexts } from '../TranslationEntry';

/** What the animation document says about a project, and why it refuses one. */
export const documentTexts: AreaTexts = {
  '«{v0}»: {v1} — эти эффекты поддерживаются в MP4, PNG и SVG. Для Lottie/TGS отключите их.': [
    '“{v0}”: {v1} — MP4, PNG and SVG keep these effects. Turn them off for Lottie and TGS.',
    '«{v0}»: {v1} — ці ефекти підтримуються в MP4, PNG і SVG. Для Lottie/TGS вимкніть їх.',
  ],
  Свечение: ['Glow', 'Світіння'],
  Тень: ['Shadow', 'Тінь'],
};
