import type { Subpath } from '#basics';
import type { AnimationProject, CompositionFrame, Layer } from './AnimationProject';

/** Every layer of the project: the root's, then those of each composition in library order. */
export function listAllLayers(project: AnimationProject): Layer[] {
  return listCompositionFrames(project).flatMap((frame) => frame.layers);
}

/**
 * The root, then each composition of the library. A composition opened as a project shares its `layers` array with its entry in the library,
 * and is listed only there.
 */
export function listCompositionFrames(project: AnimationProject): readonly CompositionFrame[] {
  const compositions = project.compositions ?? [];
  const isView = compositions.some((composition) => composition.layers === project.layers);
  return isView ? compositions : [project, ...compositions];
}

/** The project with `change` made to every layer of the root and of the library. */
export function withEachLayer(
  project: AnimationProject,
  change: (layer: Layer, frame: CompositionFrame) => Layer,
): AnimationProject {
  const changed = <Frame extends CompositionFrame>(frame: Frame): Frame => ({
    ...frame,
    layers: frame.layers.map((layer) => change(layer, frame)),
  });
  const { compositions } = project;
  return { ...changed(project), ...(compositions && { compositions: compositions.map(changed) }) };
}

/** The layer's contours: the first one, then its subpaths. */
export function layerContourList(layer: Layer): Subpath[] {
  return [{ points: layer.points, closed: layer.closed }, ...(layer.subpaths ?? [])];
}

/** The vertices of all contours of the layer and of its clips. */
export function countLayerPoints(layer: Layer): number {
  const clipContours = (layer.clips ?? []).flatMap((clip) => clip.shapes.flatMap((shape) => shape.contours));
  return [...layerContourList(layer), ...clipContours].reduce((count, contour) => count + contour.points.length, 0);
}
