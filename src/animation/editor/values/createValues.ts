import { type AnimatableProperty, type Layer, snapToFrame } from '#animation/document';
import { countFromFirst, type PropertyValues, propertyLabels } from '#animation/timeline';
import type { AnimationEditorState } from '../AnimationEditorState';
import { replaceLayers } from '../document/Edit';
import type { Editor } from '../Editor';
import { findKeys } from '../keys/findKeys';
import { findEditableLayer } from '../layers/findLayer';
import { currentFrameTime } from '../playback/currentFrameTime';
import { createFillPreview } from './createFillPreview';
import { createProportions } from './createProportions';
import { createValuePad } from './createValuePad';
import { layersReached, linkedProperties } from './reachOfValues';
import { handSetKey } from './withValueForAll';
import { type DragOfLayer, withValuesAt } from './withValuesAt';

export type Values = ReturnType<typeof createValues>;

/** Values at the current time. Animated properties, and all while auto-key is on, get a key; others change as a whole. */
export function createValues(editor: Editor) {
  const { store } = editor;
  const inProportion = createProportions(editor);
  const changeFirst = countFromFirst<Layer>();

  /** The layer with these values at `time`, by default now, and with what is chosen now or was then. Commits nothing. */
  function keyLayerValues(
    layer: Layer,
    values: PropertyValues,
    {
      time,
      selectedKeys,
      isDragged = false,
    }: Pick<AnimationEditorState, 'time' | 'selectedKeys'> & DragOfLayer = editor.state,
  ): Layer {
    const { view, autoKey, soleProperty } = editor.state;
    const { fps, duration } = view;
    const frame = snapToFrame(time, fps, duration);
    return withValuesAt(layer, values, { time: frame, fps, autoKey, selectedKeys, soleProperty, isDragged });
  }

  /** Makes the change one undo step and selects the keys at the playhead that somebody has set for these properties, the last of which names the step. */
  function setValues(layers: readonly Layer[], values: PropertyValues, ...properties: AnimatableProperty[]): void {
    store.setState({ playing: false });
    const { time: now, autoKey, selectedKeys: chosen } = editor.state;
    const asked = [properties, now, autoKey, chosen];
    const changed = layers.map((layer) => changeFirst(layer, asked, (first) => keyLayerValues(first, values)));
    const [time, { fps }] = [currentFrameTime(editor.state), editor.state.view];
    const selectedKeys = findKeys(changed, properties, (track) => handSetKey(track, time, fps));
    editor.document.edit({
      label: propertyLabels[properties[properties.length - 1]],
      change: replaceLayers(changed),
      ...(selectedKeys.length && { selection: { selectedKeys } }),
    });
  }

  return {
    ...createFillPreview(editor),
    ...createValuePad(editor),
    keyLayerValues,
    setSelectedLayerValues(values: PropertyValues): void {
      const [property] = Object.keys(values) as AnimatableProperty[];
      const layers = layersReached(editor, property);
      const named = layers.at(-1);
      if (!named || !property) return;
      const meant = { ...values, ...inProportion(named, property, values[property] ?? 0) };
      setValues(layers, meant, ...linkedProperties(property, editor.state));
    },
    setPropertyValueAtPlayhead(layerId: string, property: AnimatableProperty, value: number): void {
      const layer = findEditableLayer(editor, layerId);
      if (!layer || !Number.isFinite(value)) return;
      store.setState({ selectedLayerId: layerId });
      setValues([layer], { [property]: value }, property);
    },
  };
}
