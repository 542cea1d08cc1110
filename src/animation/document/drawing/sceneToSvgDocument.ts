import type { AnimationProject } from '../project/AnimationProject';
import { evaluateScene, type Scene } from './evaluateScene';
import { backgroundToSvg } from './layerContent';
import { layerToSvg } from './layerToSvg';
import { markupNumber } from './markup';

export interface SvgDocumentOptions {
  /** `false` leaves the project's background out. */
  background?: boolean;
  /** What all ids in the document begin with; the project's id when absent. */
  namespace?: string;
}

/** One frame of a scene as an SVG document. */
export function sceneToSvgDocument(scene: Scene, time: number, options: SvgDocumentOptions = {}): string {
  const { background = true, namespace = scene.project.id } = options;
  const layers = scene.at(time).map((node, k) => layerToSvg(node, `${namespace}-${k}`));
  return `${documentStart(scene.project, background)}${layers.join('')}</svg>`;
}

/** One frame of a project as an SVG document. For many frames of one project make a scene once. */
export function projectToSvg(project: AnimationProject, time: number, options?: SvgDocumentOptions): string {
  return sceneToSvgDocument(evaluateScene(project), time, options);
}

/** The document's opening tag and the background, which lie before the layers. */
export function documentStart(project: AnimationProject, background: boolean): string {
  const [width, height] = [markupNumber(project.width), markupNumber(project.height)];
  const ground = background ? backgroundToSvg(project.background, '100%', '100%') : '';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${ground}`;
}
