import type { DesignNode } from '../nodes/DesignNode';

const rightToLeft = /[\p{sc=Arabic}\p{sc=Hebrew}\p{sc=Syriac}\p{sc=Thaana}\p{sc=Nko}\p{sc=Adlam}]/u;

/** In which direction a text runs. Where its node doesn't say it, the first letter does. */
export function resolveTextDirection({
  text,
  textDirection,
}: Pick<DesignNode, 'text' | 'textDirection'>): 'LTR' | 'RTL' {
  if (textDirection !== 'AUTO') return textDirection;
  const [letter = ''] = /\p{L}/u.exec(text) ?? [];
  return rightToLeft.test(letter) ? 'RTL' : 'LTR';
}
