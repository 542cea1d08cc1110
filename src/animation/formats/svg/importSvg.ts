import type { AnimationProject, CompositionFrame } from '#animation/document';
import { readSvgArtwork } from './document/readSvgArtwork';
import { importEditableSvg } from './importEditableSvg';
import { importWholeSvg } from './importWholeSvg';
import type { SvgImportResult } from './SvgImportResult';

/**
 * Reads SVG text for the edited composition: as editable layers where they show the same picture, otherwise as one layer with the artwork.
 * `preserveViewport` keeps one SVG pixel as one of the composition, from its corner on; otherwise the artwork is fitted into the middle.
 * `keepWhole` asks for the one layer in any case. The size is the artwork's own, in its pixels.
 */
export function importSvg(
  text: string,
  project: AnimationProject,
  { preserveViewport = false, keepWhole = false }: { preserveViewport?: boolean; keepWhole?: boolean } = {},
): SvgImportResult & Pick<CompositionFrame, 'width' | 'height'> {
  const artwork = readSvgArtwork(text, project);
  const editable = keepWhole ? undefined : importEditableSvg(artwork, project, preserveViewport);
  const imported = editable ?? importWholeSvg(artwork, project, preserveViewport);
  const { width, height } = editable ? artwork.viewBox : artwork.svg;
  return { ...imported, width, height, warnings: [...new Set([...artwork.notes, ...imported.warnings])] };
}
