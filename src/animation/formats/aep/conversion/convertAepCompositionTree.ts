/*
 * Turns a composition and its layers into the studio's form, calling itself through the layer
 * contents for the compositions they show. The converted map, the library and the totals are
 * shared by all levels, while the path and the current composition belong to each level. A layer
 * is first cut to the timeline, then checked, given its content, timed, placed and at last given
 * its effects. Problems are noted and the walk goes on where it can; the caller decides from the
 * notes whether a project results.
 */
import { type Composition, hasValidFrame, type Layer, projectLimits, withLayerEnd } from '#animation/document';
import { clamp, cutName, generateId } from '#basics';
import { aepDetails } from '../issues/afterEffectsReport';
import { escalateAepIssue } from '../issues/escalateAepIssue';
import type { AepCompositionData, AepLayerData } from '../project/AepProjectData';
import { applyAepLayerTransform } from './applyAepLayerTransform';
import { type ConversionScope, type LayerScope, noteIssue } from './ConversionScope';
import { checkAepFeatures } from './checkAepFeatures';
import { checkAepLayerModes } from './checkAepLayerModes';
import { convertAepEffects } from './convertAepEffects';
import { convertLayerContent } from './convertLayerContent';

/** The composition with all that its layers show; what they instance goes into the library. */
export function convertAepCompositionTree(
  source: AepCompositionData,
  outside: ConversionScope & Partial<LayerScope>,
): Composition {
  const { converted, totals, nested } = outside;
  // A second layer showing the same source gets the same object, so its issues and its layers are
  // counted once.
  const known = converted.get(source.id);
  if (known) return known;
  // What is said of the composition as a whole concerns none of its layers.
  const { layer: _, ...around } = outside;
  // The path is a new set for each level, so compositions side by side don't appear to lie inside
  // each other.
  const scope: ConversionScope = { ...around, composition: source, path: new Set([...outside.path, source.id]) };
  const { width, height, duration } = source;
  // 29.97 becomes 30. Times are in seconds and need no change.
  const fps = Math.round(source.fps);
  if (fps !== source.fps) noteIssue(scope, 'frame-rate');
  const name = cutName(source.name, 100);
  const layers: Layer[] = [];
  const frame = { width, height, fps, duration, background: 'transparent', layers };
  const composition: Composition = { id: generateId(), name, ...frame };
  // Entered before its layers are converted; the composition holds the same array that the loop
  // below fills.
  converted.set(source.id, composition);
  // The path outside is empty only for the root, which becomes the project itself and not a part
  // of its library.
  if (outside.path.size) nested.push(composition);
  noteIssue(scope, 'composition-background', { property: 'bgColor' });
  checkRanges(composition, scope);
  // A composition too long by itself is given up before any of its layers is converted.
  if (source.layers.length > projectLimits.layers) {
    noteIssue(scope, 'layer-budget');
    return composition;
  }
  // After Effects lists the topmost layer first, the studio draws it last.
  for (const layer of source.layers.toReversed()) {
    const placed = convertLayer({ ...scope, layer }, composition);
    if (placed) {
      totals.layers += 1;
      layers.push(placed);
    }
    // This total runs over all compositions, so many small ones can exceed it too. The total stays
    // exceeded, so the loops further out stop after their current layer as well.
    if (totals.layers > projectLimits.layers) {
      noteIssue(scope, 'layer-budget', { message: aepDetails.allLayers });
      break;
    }
  }
  return composition;
}

function checkRanges(composition: Composition, scope: ConversionScope): void {
  if (!hasValidFrame(composition)) noteIssue(scope, 'composition-range');
  // The path includes this composition, so the root alone counts as a nesting of 1.
  if (scope.path.size > projectLimits.nesting || scope.nested.length > projectLimits.compositions)
    noteIssue(scope, 'composition-budget');
}

function convertLayer(outside: LayerScope, composition: Composition): Layer | undefined {
  const layer = cutToTimeline(outside.layer, composition.duration);
  // The later steps see the cut times and not those of the file.
  const scope = { ...outside, layer };
  // With a duration of 2, a layer from 3 to 5 is cut to 2 and 2 and left out. This comes before
  // the other checks, so a layer that is never seen can't forbid the import.
  if (layer.inPoint >= layer.outPoint) {
    noteIssue(scope, 'layer-timing');
    return undefined;
  }
  for (const issue of layer.issues) scope.diagnostics.add(escalateAepIssue(issue));
  checkAepLayerModes(scope);
  const content = convertLayerContent(scope, composition, convertAepCompositionTree);
  // Without content there is nothing to place, and the layer is left out of the composition.
  if (!content) return undefined;
  checkAepFeatures(scope);
  const shown = shownInTime(content.layer, layer, composition);
  const placed = applyAepLayerTransform(shown, content.origin, scope);
  // The effects are converted last, as they are given the layer already placed.
  const effects = convertAepEffects(scope, placed);
  return effects.length ? { ...placed, effects } : placed;
}

/** Most layers reach over the ends of their composition. One that lies beyond them ends where it begins. */
function cutToTimeline(layer: AepLayerData, duration: number): AepLayerData {
  // biome-ignore lint/plugin: this is still a layer of After Effects
  return { ...layer, inPoint: clamp(layer.inPoint, 0, duration), outPoint: clamp(layer.outPoint, 0, duration) };
}

function shownInTime(content: Layer, layer: AepLayerData, composition: Composition): Layer {
  const { inPoint, outPoint, startTime, enabled, locked, name } = layer;
  // How far the source has run when the layer appears: a start at 0 with a startTime of -1 gives
  // 1. It is taken from the cut inPoint, so what is shown stays in step.
  const offset = inPoint - startTime;
  const shown: Layer = {
    ...content,
    name: cutName(name, 140),
    visible: enabled,
    locked,
    inPoint,
    ...(layer.type === 'composition' && offset !== 0 && { sourceTime: { offset, rate: 1, repeat: 'once' } }),
  };
  // The end is set last, on a layer that already has its start and source time.
  return withLayerEnd(shown, outPoint, composition);
}
