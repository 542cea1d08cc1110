import { readJsonRecord } from './readJsonRecord';

/** Whether the text is an SVG file. Only an XML declaration and comments may stand before its first element. */
export function isSvgText(text: string): boolean {
  let rest = text.replace(/^\s*(?:<\?xml.*?\?>\s*)?/is, '');
  for (let before = ''; before !== rest; ) {
    before = rest;
    rest = before.replace(/^<!--.*?-->\s*/s, '');
  }
  return /^<svg[\s>]/i.test(rest);
}

export function isLottieJson(text: string): boolean {
  const { v, fr, layers } = readJsonRecord(text) ?? {};
  return typeof v === 'string' && typeof fr === 'number' && Array.isArray(layers);
}
