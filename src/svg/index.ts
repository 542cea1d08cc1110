export { isNestedDeeply } from './artwork/isNestedDeeply';
export { isLocalReference, referencesInCss, withoutReferences } from './artwork/localReferences';
export type { PreservedSvgElement } from './artwork/PreservedSvgElement';
export { preservedCssProperties, preservedSvgAttributes, preservedSvgElements } from './artwork/preservedSvgNames';
export { childElements } from './childElements';
export { inlineStyleSheets } from './document/inlineStyleSheets';
export { markersAsAttributes } from './document/markersAsAttributes';
export { pictureFault } from './document/pictureFault';
export {
  inertNamespace,
  mostSvgBytes,
  readSvgDocument,
  wrapSvgText,
  writeSvgDocument,
} from './document/readSvgDocument';
export { unpackSvgPictures } from './document/unpackSvgPictures';
export { unwrapPictureAddress } from './document/unwrapPictureAddress';
export { plainId, withOwnIds } from './document/withOwnIds';
export { elementNamedBy, linkedElement, type NamedElements } from './elementNamedBy';
export { parseSvgViewBox, type SvgViewBox } from './geometry/parseSvgViewBox';
export { placeContours, placePoint } from './geometry/placeContours';
export { readSvgSize, readViewBox } from './geometry/readSvgSize';
export { readSvgGradient } from './gradients/readSvgGradient';
export { rememberByElement } from './rememberByElement';
export { ownTransform, readTransformList } from './shapes/ownTransform';
export { parseSvgPathData } from './shapes/parseSvgPathData';
export { isSvgShape, svgShapeToPath } from './shapes/svgShapeToPath';
export { withOwnPlainLengths, withPlainLengths } from './shapes/withPlainLengths';
export { parseSvgLength } from './style/parseSvgLength';
export { readSvgStyleDeclarations, splitSvgStyle } from './style/readSvgStyleDeclarations';
