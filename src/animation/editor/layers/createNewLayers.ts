import {
  compositionAsProject,
  fileLayerRanges,
  groupLayersIntoComposition,
  insertLibraryShape,
  isGroup,
  type Layer,
  layerBoundsAt,
  listAllLayers,
  namedCompositions,
  offsetLayers,
  projectLimits,
  shapeGenerators,
  sharpBounds,
  shownTime,
  withCopiedLayers,
  withoutLeftGroups,
  withRoom,
} from '#animation/document';
import { boxAround, commonBox, cutName, type Vector } from '#basics';
import { translate } from '#platform';
import type { AnimationEditorState } from '../AnimationEditorState';
import { changeLayer, onlyLayer, theseLayers } from '../document/Edit';
import type { Editor } from '../Editor';
import { chosenLayers } from './chosenLayers';

/** What makes layers that weren't there before. */
export const createNewLayers = (editor: Editor) => ({
  /** Whether the project can take so many more layers. If not, that is said, best before anything is drawn. */
  hasRoomForLayer(count = 1): boolean {
    const { project, compositionId } = editor.state;
    const needed = listAllLayers(withoutLeftGroups(project, compositionId)).length + count;
    const hasRoom = needed <= projectLimits.layers;
    if (!hasRoom) editor.screen.notify('В проекте может быть до 200 слоёв');
    return hasRoom;
  },

  /** Puts a layer on top of the others and selects it, unless there are too many. */
  appendLayer(layer: Layer): boolean {
    if (!editor.layers.hasRoomForLayer()) return false;
    return editor.document.edit({
      label: 'Добавление слоя',
      change: (view) => ({ ...view, layers: [...view.layers, layer] }),
      selection: onlyLayer(layer.id),
    });
  },

  /** Puts a finished layer on top, to be changed next. */
  addReadyLayer(layer: Layer): void {
    if (editor.layers.appendLayer(layer))
      editor.store.setState({ openSheet: null, tool: 'select', activePanel: 'properties' });
  },

  /** Selects layers that have just come, the top one as the selected one. */
  selectAdded(layers: readonly Layer[]): void {
    editor.store.setState({ ...theseLayers(layers.map(({ id }) => id)), tool: 'select' });
  },

  /** Puts a shape of the library on top of the others, in the next of the quick colours. */
  addShapeLayer(shapeId: string): void {
    const { view } = editor.state;
    const count = view.layers.length;
    const shape = insertLibraryShape(shapeId, view);
    const name = translate(shapeGenerators.find(({ id }) => id === shapeId)?.name);
    const color = quickColors[count % quickColors.length];
    const layer = {
      ...shape,
      name: cutName(`${name} ${count + 1}`, 140),
      ...(shape.fill === 'none' ? { stroke: color } : { fill: color }),
    };
    if (!editor.layers.appendLayer(layer)) return;
    editor.store.setState({
      revealLayer: { id: layer.id },
      openSheet: null,
      tool: 'select',
      activePanel: 'timeline',
    });
  },

  /** Puts copies of the chosen layers on top, and selects them in their stead. */
  duplicateSelectedLayer(): void {
    const { view } = editor.state;
    const chosen = chosenLayers(editor.state);
    if (!chosen.length || !editor.layers.hasRoomForLayer(chosen.length)) return;
    const copied = offsetLayers(chosen, [16, 16]).map((layer) => ({
      ...layer,
      name: `${cutName(layer.name, 135)} copy`,
    }));
    const next = withCopiedLayers(view, copied, editor.state);
    const copies = next.layers.slice(view.layers.length);
    const isDone = editor.document.edit({
      label: 'Добавление слоя',
      change: () => next,
      selection: theseLayers(copies.map(({ id }) => id)),
    });
    const groups = new Set(view.compositions?.filter(isGroup).map(({ id }) => id));
    if (isDone && copies.some(({ compositionId = '' }) => groups.has(compositionId)))
      editor.screen.notify('Для ещё одной группы нет места: копия показывает ту же. Изменения внутри видны в обеих.');
  },

  /** Moves the layers that were picked together into a new composition, which takes their place. */
  groupSelectedLayers(): void {
    const { store, document, screen } = editor;
    if (!editor.state.selectedLayerIds?.length) return;
    document.endEditorGestures();
    store.setState({ playing: false });
    const { compositionId } = editor.state;
    const project = withRoom(editor.state.project, compositionId);
    const chosen = chosenLayers(editor.state).map(({ id }) => id);
    const names = new Set([...(project.compositions ?? []), ...namedCompositions(project)].map(({ name }) => name));
    let number = 1;
    while (names.has(groupName(number))) number++;
    try {
      const group = groupLayersIntoComposition(project, chosen, compositionId, groupName(number));
      const middle = middleOfChosen(editor.state);
      const anchored = changeLayer(group.layerId, (layer) => (middle ? anchoredAt(layer, middle) : layer));
      const isDone = document.edit({
        label: 'Группировка слоёв',
        change: () => anchored(compositionAsProject(group.project, compositionId)),
        selection: onlyLayer(group.layerId),
      });
      if (!isDone) return;
      store.setState({ revealLayer: null });
      if (group.interleaved)
        screen.notify(
          'Группа размещена на месте верхнего выбранного слоя. Слои между выбранными остались под группой.',
        );
    } catch (failure) {
      screen.notifyFailure(failure);
    }
  },
});

/** What a new group is called. */
const groupName = (number: number) => translate('Группа {v0}', { v0: number });

/** New shapes take them in turn. */
const quickColors = ['#008bff', '#7256f2', '#ff6b92', '#ffb547', '#34c759', '#1b2335', '#ffffff', '#a8d9ff'];

function middleOfChosen(state: AnimationEditorState): Vector | undefined {
  const { view, time } = state;
  const boxesAt = (timeOf: (layer: Layer) => number) =>
    chosenLayers(state).flatMap((layer) => layerBoundsAt(layer, timeOf(layer), view, [], sharpBounds) ?? []);
  const boxesNow = boxesAt(() => time);
  // Before a scene begins, or its entrance, nothing shows of it.
  const boxes = boxesNow.length ? boxesNow : boxesAt((layer) => middleOfTime(shownTime(layer, view)));
  const frame = { minX: 0, minY: 0, maxX: view.width, maxY: view.height };
  // What has yet to fly in doesn't count, unless all has.
  const seen = boxes.flatMap((box) => commonBox(box, frame) ?? []);
  const { minX, minY, maxX, maxY } = boxAround(seen.length ? seen : boxes);
  return minX > maxX ? undefined : [Math.round(minX + maxX) / 2, Math.round(minY + maxY) / 2];
}

const middleOfTime = ({ inPoint, outPoint }: Pick<Layer, 'inPoint' | 'outPoint'>) => (inPoint + outPoint) / 2;

/** Groups are as large as their composition. Theirs turns and grows around the middle of what it shows, as a layer does, unless that lies farther out than a file can say. */
function anchoredAt(group: Layer, [x, y]: Vector): Layer {
  const anchor = { x, y, anchorX: x - group.x, anchorY: y - group.y };
  const [, farthest] = fileLayerRanges.x;
  return Object.values(anchor).every((value) => Math.abs(value) <= farthest) ? { ...group, ...anchor } : group;
}
