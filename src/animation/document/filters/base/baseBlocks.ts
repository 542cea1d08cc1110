import { filterMarkup, opaqueMatrix } from '../filterBlocks';

/** The layer's colours made opaque, as result "opaqueArtwork". */
export const filterOpaqueArtwork = `<feColorMatrix in="SourceGraphic" type="matrix" values="${opaqueMatrix}" result="opaqueArtwork"/>`;

/** One colour in the shape of the result `mask`. */
export function filterColoredMask(color: string, opacity: number, mask: string, result: string): string {
  return svg`<feFlood flood-color="${color}" flood-opacity="${opacity}"/><feComposite in2="${mask}" operator="in" result="${result}"/>`;
}

/** A colour matrix of 20 values, row after row. */
export function filterColorMatrix(values: readonly number[]): string {
  return svg`<feColorMatrix type="matrix" values="${values}"/>`;
}

const svg = filterMarkup(5);
