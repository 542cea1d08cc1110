import { type AnimationProject, type PreservedSvg, validatePreservedSvg } from '#animation/document';
import { importEditableSvg } from './importEditableSvg';
import { inlineStyleSheets } from './inlineStyleSheets';
import { preservedArtworkLayer, preservedArtworkNotes } from './preservedArtwork';
import { readSvgDocument } from './readSvgDocument';
import type { SvgImportResult } from './SvgImportResult';
import { sanitizeSvgTree } from './sanitizeSvgTree';
import { fittingScale, readSvgSize, readViewBox } from './svgViewport';

/**
 * Reads SVG text for the edited composition: as editable layers where they show the same picture, otherwise as one layer with the artwork.
 * `preserveViewport` keeps one SVG pixel as one of the composition, from its corner on; otherwise the artwork is fitted into the middle.
 */
export function importSvg(
  text: string,
  project: AnimationProject,
  { preserveViewport = false }: { preserveViewport?: boolean } = {},
): SvgImportResult {
  const notes = new Set<string>();
  const document = readSvgDocument(text);
  inlineStyleSheets(document);
  const root = sanitizeSvgTree(document, notes);
  const viewBox = readViewBox(root);
  const { width, height } = readSvgSize(root, viewBox, project);
  const svg: PreservedSvg = { root: { ...root, attrs: rootAttributes(root.attrs, width, height) }, width, height };
  validatePreservedSvg(svg);

  const editable = importEditableSvg(text, svg, viewBox, project, preserveViewport);
  if (editable) return { ...editable, warnings: [...new Set([...notes, ...editable.warnings])] };
  const scale = preserveViewport ? 1 : fittingScale(svg, project);
  return {
    layers: [preservedArtworkLayer(svg, project, scale, preserveViewport)],
    compositions: [],
    warnings: [...notes, ...preservedArtworkNotes(root)],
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
