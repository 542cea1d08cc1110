import { type AnimatableProperty, type Layer, layerPoseAt, snapToFrame } from '#animation/document';
import { type PropertyValues, propertyLabels } from '#animation/timeline';
import { resizeKeepingAspect } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import { changeLayers } from '../document/Edit';
import type { Editor } from '../Editor';
import { editableChoice } from '../layers/chosenLayers';
import { findEditableLayer } from '../layers/findLayer';
import { createFillPreview } from './createFillPreview';
import { createValuePad } from './createValuePad';
import { strokedTogether } from './strokedTogether';
import { handSetKey } from './withValueForAll';
import { withValuesAt } from './withValuesAt';

export type Values = ReturnType<typeof createValues>;

/** Values at the current time. Animated properties, and all while auto-key is on, get a key; others change as a whole. */
export function createValues(editor: Editor) {
  const { store } = editor;

  /** The layer with these values at `time`, by default now, and with what is chosen now or was then. Commits nothing. */
  function keyLayerValues(
    layer: Layer,
    values: PropertyValues,
    { time, selectedKeys }: Pick<AnimationEditorState, 'time' | 'selectedKeys'> = editor.state,
  ): Layer {
    const { view, autoKey, soleProperty } = editor.state;
    const { fps, duration } = view;
    const frame = snapToFrame(time, fps, duration);
    return withValuesAt(layer, values, { time: frame, fps, autoKey, selectedKeys, soleProperty });
  }

  /** Makes the change one undo step and selects the property's key at the playhead, if somebody has set one. */
  function setValues(
    layer: Layer,
    values: PropertyValues,
    property: AnimatableProperty,
    together: readonly Layer[] = [layer],
  ): void {
    store.setState({ playing: false });
    const changed = keyLayerValues(layer, values);
    const { time, view } = editor.state;
    const key = handSetKey(changed.tracks[property], snapToFrame(time, view.fps, view.duration), view.fps);
    editor.document.edit({
      label: propertyLabels[property],
      change: changeLayers(together, (each) => (each.id === layer.id ? changed : keyLayerValues(each, values))),
      ...(key && { selection: { selectedKeys: [{ layerId: layer.id, property, id: key.id }] } }),
    });
  }

  return {
    ...createFillPreview(editor),
    ...createValuePad(editor),
    keyLayerValues,
    setSelectedLayerValues(values: PropertyValues): void {
      const { selectedLayerId, time, aspectLocked } = editor.state;
      const layer = findEditableLayer(editor, selectedLayerId);
      const [property] = Object.keys(values) as AnimatableProperty[];
      if (!layer || !property) return;
      const side = (['width', 'height'] as const).find((name) => values[name] !== undefined);
      const sizes = side && resizeKeepingAspect(layerPoseAt(layer, time), side, values[side] ?? 0, aspectLocked);
      const together = looks[property]?.(editor.state) ?? [];
      setValues(layer, { ...values, ...sizes }, property, together.includes(layer) ? together : [layer]);
    },
    setPropertyValueAtPlayhead(layerId: string, property: AnimatableProperty, value: number): void {
      const layer = findEditableLayer(editor, layerId);
      if (!layer || !Number.isFinite(value)) return;
      store.setState({ selectedLayerId: layerId });
      setValues(layer, { [property]: value }, property);
    },
  };
}

/** As with a colour, all layers that are chosen together take them. Places and sizes are for one alone: they would lie on each other. */
const looks: Partial<Record<AnimatableProperty, (state: AnimationEditorState) => readonly Layer[]>> = {
  opacity: editableChoice,
  strokeWidth: strokedTogether,
};
