import { type Composition, type Layer, projectLimits } from '#animation/document';
import { cutName, generateId } from '#basics';
import { aepDetails } from '../issues/afterEffectsReport';
import { escalateAepIssue } from '../issues/escalateAepIssue';
import type { AepCompositionData, AepLayerData } from '../project/AepProjectData';
import { applyAepLayerTransform } from './applyAepLayerTransform';
import { type ConversionScope, type LayerScope, noteIssue } from './ConversionScope';
import { checkAepFeatures } from './checkAepFeatures';
import { checkAepLayerModes } from './checkAepLayerModes';
import { convertAepEffects } from './convertAepEffects';
import { convertLayerContent } from './convertLayerContent';
import { timeWithin } from './timeWithin';

/** The composition with all that its layers show; what they instance goes into the library. */
export function convertAepCompositionTree(
  source: AepCompositionData,
  outside: ConversionScope & Partial<LayerScope>,
): Composition {
  const { converted, totals, nested } = outside;
  const known = converted.get(source.id);
  if (known) return known;
  // What is said of the composition as a whole concerns none of its layers.
  const { layer: _, ...around } = outside;
  const scope: ConversionScope = { ...around, composition: source, path: new Set([...outside.path, source.id]) };
  const { width, height, fps, duration } = source;
  const name = cutName(source.name, 100);
  const layers: Layer[] = [];
  const frame = { width, height, fps, duration, background: 'transparent', layers };
  const composition: Composition = { id: generateId(), name, ...frame };
  converted.set(source.id, composition);
  if (outside.path.size) nested.push(composition);
  noteIssue(scope, 'composition-background', { property: 'bgColor' });
  checkRanges(scope);
  if (source.layers.length > projectLimits.layers) {
    noteIssue(scope, 'layer-budget');
    return composition;
  }
  for (const layer of source.layers.toReversed()) {
    const placed = convertLayer({ ...scope, layer }, composition);
    if (placed) {
      totals.layers += 1;
      layers.push(placed);
    }
    if (totals.layers > projectLimits.layers) {
      noteIssue(scope, 'layer-budget', { message: aepDetails.allLayers });
      break;
    }
  }
  return composition;
}

function checkRanges(scope: ConversionScope): void {
  const { width, height, fps, duration } = scope.composition;
  const isSide = (pixels: number) => Number.isInteger(pixels) && pixels >= 16 && pixels <= 4096;
  const isRate = Number.isInteger(fps) && fps >= 1 && fps <= 60;
  if (!isSide(width) || !isSide(height) || !isRate || !(duration >= 0.1 && duration <= 60))
    noteIssue(scope, 'composition-range');
  if (scope.path.size > projectLimits.nesting || scope.nested.length > projectLimits.compositions)
    noteIssue(scope, 'composition-budget');
}

function convertLayer(scope: LayerScope, composition: Composition): Layer | undefined {
  const { layer, diagnostics } = scope;
  for (const issue of layer.issues) diagnostics.add(escalateAepIssue(issue));
  checkAepLayerModes(scope);
  const content = convertLayerContent(scope, composition, convertAepCompositionTree);
  if (!content) return undefined;
  checkAepFeatures(scope);
  const effects = convertAepEffects(scope, content.layer);
  const shown = { ...content.layer, ...shownTimes(layer, composition), ...(effects.length && { effects }) };
  return applyAepLayerTransform(shown, content.origin, scope);
}

function shownTimes(layer: AepLayerData, { duration }: Composition): Partial<Layer> {
  const { inPoint, outPoint, startTime, enabled, locked, name } = layer;
  const end = timeWithin(outPoint, duration) ?? duration;
  const offset = inPoint - startTime;
  return {
    name: cutName(name, 140),
    visible: enabled,
    locked,
    inPoint: timeWithin(inPoint, duration) ?? 0,
    outPoint: end,
    ...(end < duration && { exclusiveEnd: true }),
    ...(layer.type === 'composition' && offset !== 0 && { sourceTime: { offset, rate: 1, repeat: 'once' } }),
  };
}
