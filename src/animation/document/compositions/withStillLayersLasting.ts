import { timeTolerance } from '../keyframes/frameGrid';
import { layerKeys } from '../keyframes/layerKeys';
import type { AnimationProject, Composition, CompositionFrame, Layer } from '../project/AnimationProject';
import { timeOfLayers } from '../project/timeOfLayers';
import { withLayerEnd } from './withLayerEnd';
import { showsToItsEnd, withScenesToEnd } from './withScenesToEnd';

/**
 * What comes from another film, for one of `duration`: layers in which nothing moves, such as a text, and that showed there from the first frame to the
 * last do so here, too. All others keep their times. Where one of them was there to the end as well, as the arm of a character is beside its body, no part
 * shall outlast the others; nor shall any of a whole animation, which brings all of its time along.
 */
export function withStillLayersLasting(
  film: AnimationProject,
  { duration: host }: Pick<CompositionFrame, 'duration'>,
  arePicked: boolean,
): AnimationProject {
  const library = new Map(film.compositions?.map((composition) => [composition.id, composition]));
  const moving = film.layers.filter((layer) => !isStill(layer, film, library));
  if (moving.length === film.layers.length || (moving.length && !arePicked)) return film;
  if (moving.some((layer) => lastsToEnd(layer, film))) return film;
  const duration = Math.max(host, arePicked ? timeOfLayers(moving) : film.duration);
  const layers = film.layers.map((layer) =>
    moving.includes(layer) ? layer : withLayerEnd(layer, duration, { duration }),
  );
  return withScenesToEnd({ ...film, duration, layers }, film, film, true);
}

/** Whether the layer shows the same on every frame of the composition that holds it. */
function isStill(
  layer: Layer,
  film: Pick<CompositionFrame, 'duration'>,
  library: ReadonlyMap<string, Composition>,
): boolean {
  const { inPoint, compositionId } = layer;
  if (inPoint > timeTolerance || !lastsToEnd(layer, film) || layerKeys(layer).length) return false;
  const shown = library.get(compositionId ?? '');
  return !shown || (showsToItsEnd(layer, shown) && shown.layers.every((each) => isStill(each, shown, library)));
}

function lastsToEnd({ outPoint, exclusiveEnd }: Layer, { duration }: Pick<CompositionFrame, 'duration'>): boolean {
  return outPoint >= duration - timeTolerance && !exclusiveEnd;
}
