/*
 * Describes the commands that act on whole layers: grouping, order, visibility, lock, place and
 * picture. They differ mainly in their conditions: canEditLayer wants a layer that editableChoice
 * accepts, while canEditLayers is content with a selection. Mod with a bracket changes the order;
 * the same brackets without Mod belong to layerTimeCommands, so the two lists have to stay free of
 * clashes.
 */
import { showsOnePicture } from '#animation/document';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { canEditLayer, canEditLayers, isEditable } from './conditions';
import type { EditorCommand } from './EditorCommand';
import { nudgeSelection } from './nudgeSelection';

export const layerCommands: readonly EditorCommand[] = [
  {
    id: 'group',
    label: 'Группировать',
    shortcut: 'Mod+G',
    keywords: 'precompose group прекомпоз группа',
    // Looks at selectedLayerIds alone, so a layer that is only in selectedLayerId can't be
    // grouped.
    isUsable: (state) => isEditable(state) && Boolean(state.selectedLayerIds?.length),
    run: ({ layers }) => layers.groupSelectedLayers(),
  },
  {
    id: 'layer-up',
    label: 'Выше',
    shortcut: 'Mod+]',
    keywords: 'bring forward up выше',
    isUsable: canEditLayer,
    // A positive step goes up, a negative one down.
    run: ({ layers }) => layers.moveSelectedLayerStep(1),
  },
  {
    id: 'layer-down',
    label: 'Ниже',
    shortcut: 'Mod+[',
    keywords: 'send backward down ниже',
    isUsable: canEditLayer,
    run: ({ layers }) => layers.moveSelectedLayerStep(-1),
  },
  {
    id: 'layer-front',
    label: 'На передний план',
    shortcut: 'Mod+Shift+]',
    keywords: 'front top передний',
    isUsable: canEditLayer,
    run: ({ layers }) => layers.moveSelectedLayerToEdge('front'),
  },
  {
    id: 'layer-back',
    label: 'На задний план',
    shortcut: 'Mod+Shift+[',
    keywords: 'back bottom задний',
    isUsable: canEditLayer,
    run: ({ layers }) => layers.moveSelectedLayerToEdge('back'),
  },
  {
    id: 'toggle-vis',
    label: 'Скрыть / показать слой',
    shortcut: 'Mod+Shift+H',
    keywords: 'hide show visibility скрыть',
    isUsable: canEditLayers,
    run: ({ layers }) => layers.toggleSelectionVisibility(),
  },
  {
    id: 'toggle-lock',
    label: 'Заблокировать / разблокировать слой',
    shortcut: 'Mod+Shift+L',
    keywords: 'lock unlock блокировка',
    isUsable: canEditLayers,
    // The condition doesn't ask editableChoice, so the command stays open to any selection in a
    // project that can be edited.
    run: ({ layers }) => layers.toggleSelectionLock(),
  },
  {
    id: 'center-canvas',
    label: 'По центру холста',
    keywords: 'align center canvas центр',
    isUsable: canEditLayer,
    run: ({ layers }) => layers.centerSelection(),
  },
  {
    id: 'replace-image',
    label: 'Заменить изображение',
    keywords: 'replace image picture photo swap картинка фото',
    isUsable(state) {
      const layer = selectedLayerOf(state);
      // An import that is under way blocks another choice of files. The test for undefined must
      // come before showsOnePicture, which needs a real layer.
      return !state.importing && canEditLayer(state) && layer !== undefined && showsOnePicture(layer, state.view);
    },
    run: ({ services }) => services.chooseFiles('replacement'),
  },
  {
    id: 'nudge-layer',
    label: 'Сдвинуть слой на 1 px (с Shift — 10 px)',
    shortcut: 'Arrow',
    alsoOn: ['ArrowLeft', 'ArrowRight', 'ArrowUp', 'ArrowDown'].flatMap((key) => [key, `Shift+${key}`]),
    keywords: 'nudge move arrow стрелки сдвиг',
    isUsable: canEditLayers,
    isForKeysOnly: true,
    // Only a key press tells the direction, so without one nothing happens. The eight combinations
    // in alsoOn are the four arrows, each with and without Shift.
    run: (editor, press) => press && nudgeSelection(editor, press),
  },
];
