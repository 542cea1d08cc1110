import {
  type AnimationProject,
  placedLayerCopy,
  projectLimits,
  readBack,
  timeOfEdit,
  withRoom,
} from '#animation/document';
import { chosenComponents } from './chosenComponents';
import type { UiKit } from './UiKit';

/** The project with a kit's chosen components in the middle of its canvas. Their animation lasts from `time` to the project's end. */
export function insertUiKitComponents(
  project: AnimationProject,
  kit: UiKit,
  ids: readonly string[],
  time: number,
): AnimationProject {
  const chosen = chosenComponents(kit, ids);
  if (!(time >= 0 && time < project.duration)) throw new Error('Для вставки выберите время до конца композиции.');
  const layers = [...project.layers, ...chosen.flatMap((component) => placedLayers(component.project, project, time))];
  if (layers.length > projectLimits.layers)
    throw new Error('После вставки получится больше 200 слоёв. Выберите меньше компонентов.');
  const result = { ...project, layers, updatedAt: timeOfEdit(project) };
  readBack(withRoom(result, null));
  return result;
}

/** A component's layers as they stand in the middle of a project, their times stretched to what is left of it. */
function placedLayers(component: AnimationProject, project: AnimationProject, start: number) {
  const stretch = (project.duration - start) / component.duration;
  const [byX, byY] = [(project.width - component.width) / 2, (project.height - component.height) / 2];
  return component.layers.map((layer) => placedLayerCopy(layer, project, byX, byY, (time) => start + time * stretch));
}
