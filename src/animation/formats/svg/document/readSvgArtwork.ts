import { type AnimationProject, type PreservedSvg, projectLimits, validatePreservedSvg } from '#animation/document';
import {
  inlineStyleSheets,
  markersAsAttributes,
  readSvgDocument,
  readSvgSize,
  readViewBox,
  unpackSvgPictures,
} from '#svg';
import { dropDanglingReferences } from './dropDanglingReferences';
import type { SvgArtwork } from './SvgArtwork';
import { sanitizeSvgTree } from './sanitizeSvgTree';

/** Reads SVG text, which may come from anywhere. Artwork without a size of its own takes that of the composition. */
export function readSvgArtwork(text: string, project: AnimationProject): SvgArtwork {
  const notes = new Set<string>();
  const document = readSvgDocument(text);
  inlineStyleSheets(document);
  unpackSvgPictures(document, projectLimits.layers);
  markersAsAttributes(document);
  dropDanglingReferences(document);
  const root = sanitizeSvgTree(document, notes);
  const viewBox = readViewBox(root);
  const { width, height } = readSvgSize(root, viewBox, project);
  const svg: PreservedSvg = { root: { ...root, attrs: rootAttributes(root.attrs, width, height) }, width, height };
  validatePreservedSvg(svg);
  return {
    svg,
    viewBox: viewBox ?? { x: 0, y: 0, width, height },
    dependsOnPage: /currentcolor|var\s*\(/i.test(text),
    notes,
  };
}

/** The root says itself what it is and how large, which no style may contradict. */
function rootAttributes({ style = '', ...attrs }: Record<string, string>, width: number, height: number) {
  const declarations = style.split(';').filter((declaration) => declaration && !/^(?:width|height):/.test(declaration));
  return {
    ...attrs,
    ...(declarations.length && { style: declarations.join(';') }),
    xmlns: 'http://www.w3.org/2000/svg',
    'xmlns:xlink': 'http://www.w3.org/1999/xlink',
    width: `${width}`,
    height: `${height}`,
  };
}
