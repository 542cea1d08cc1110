import { filterMarkup, rgbFunctions } from '../filterBlocks';

/** One function, given as the attributes of `feFuncR`, for red, green and blue, in the colour space that the correction is made for. */
export function filterRgbTransferWithAlpha(attributes: string, interpolation: 'sRGB' | 'linearRGB' = 'sRGB'): string {
  return `<feComponentTransfer color-interpolation-filters="${interpolation}">${rgbFunctions(attributes)}<feFuncA type="identity"/></feComponentTransfer>`;
}

/** A colour matrix of 20 values, row after row, with the element's further attributes. */
export function colorCorrectionMatrix(values: string | readonly number[], attributes = ''): string {
  return svg`<feColorMatrix type="matrix" values="${values}" color-interpolation-filters="sRGB"${attributes && ` ${attributes}`}/>`;
}

const svg = filterMarkup(7);
