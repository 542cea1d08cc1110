/*
 * Picks the converter for a layer's type and returns the content that stands for the layer, or
 * reports why there is none. Solids become filled boxes, and layers that show a composition become
 * boxes that refer to its converted form. The caller hands in `convertComposition`, which is
 * called only after the source has passed the checks for depth, number and cycles.
 */
import { type Composition, projectLimits } from '#animation/document';
import { aepDetails } from '../issues/afterEffectsReport';
import type { AepCompositionData, AepLayerType } from '../project/AepProjectData';
import { boxContent, type LayerContent } from './boxContent';
import { type ConversionScope, type LayerScope, noteIssue } from './ConversionScope';
import { convertShapeContent } from './convertShapeContent';

/** Nothing for layers that the studio can't show; the reason is reported. */
export function convertLayerContent(
  scope: LayerScope,
  target: Composition,
  convertComposition: CompositionConverter,
): LayerContent | undefined {
  // The table is partial, so a type without an entry is an expected case and ends in an issue.
  const convert = converters[scope.layer.type];
  if (convert) return convert(scope, target, convertComposition);
  const { name, type } = scope.layer;
  noteIssue(scope, 'layer-type', { property: type, message: aepDetails.layerType(name, type) });
  return undefined;
}

/** Converts what a layer instances. */
type CompositionConverter = (source: AepCompositionData, outside: ConversionScope) => Composition;

type ContentConverter = (
  scope: LayerScope,
  target: Composition,
  convertComposition: CompositionConverter,
) => LayerContent | undefined;

const converters: Partial<Record<AepLayerType, ContentConverter>> = {
  solid(scope, target) {
    // The type is compared as well as the id, and a solid that has no colour is reported just like
    // one that isn't found.
    const solid = scope.source.footage.find(({ id, type }) => id === scope.layer.sourceId && type === 'solid');
    if (solid?.color) return boxContent(target, solid, { fill: solid.color });
    noteIssue(scope, 'solid-source');
    return undefined;
  },
  composition(scope, target, convertComposition) {
    const { layer, path, nested, converted } = scope;
    const source = scope.source.compositions.find(({ id }) => id === layer.sourceId);
    // Full means too deep or too many. A composition that has been converted already is still let
    // through then, but one on the current path never is, because it would contain itself.
    const isFull = path.size > projectLimits.nesting || nested.length >= projectLimits.compositions;
    if (!source) noteIssue(scope, 'composition-source');
    else if (layer.startTime > layer.inPoint) noteIssue(scope, 'precomp-offset');
    else if (path.has(source.id) || (isFull && !converted.has(source.id))) noteIssue(scope, 'composition-cycle');
    else {
      const shown = convertComposition(source, scope);
      return boxContent(target, shown, { fill: 'none', compositionId: shown.id });
    }
    return undefined;
  },
  shape: convertShapeContent,
};
