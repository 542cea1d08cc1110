/**
 * Whether an address holds nothing but a picture as the studio's own effects draw it: plain rectangles under gradients and patterns.
 * Without these an exported SVG couldn't come back.
 */
export function isEffectPicture(address: string): boolean {
  return address.length <= longestAddress && pictureForm.test(address);
}

const longestAddress = 10_000;

const numbers = String.raw`(?: (?:x|y|r|cx|cy|x1|x2|y1|y2|width|height|offset|fill-opacity|stop-opacity)="-?[\d.]+")`;
const color = String.raw`(?:%23[\da-fA-F]{6}|rgb\([\d,]+\))`;
const units = String.raw`(?: id="[\w-]+"| (?:gradient|pattern)Units="userSpaceOnUse"| spreadMethod="repeat"| gradientTransform="[\w\d., ()-]*")`;
const stops = `(?:<stop(?:${numbers}| stop-color="${color}")*/>)*`;
const tiles = `(?:<rect(?:${numbers}| fill="${color}")*/>)*`;
const paint = `<(linearGradient|radialGradient)(?:${numbers}|${units})*>${stops}</\\1>|<pattern(?:${numbers}|${units})*>${tiles}</pattern>`;
const area = String.raw`<rect(?:${numbers}| id="[\w-]+"| fill="(?:${color}|url\(%23[\w-]+\))")*/>`;
const frame = String.raw`(?: viewBox="0 0 [\d.]+ [\d.]+" preserveAspectRatio="none")?`;
const pictureForm = new RegExp(
  `^data:image/svg\\+xml,<svg xmlns="http://www\\.w3\\.org/2000/svg"${numbers}{2}${frame}>(?:${paint}|${area})*</svg>$`,
);
