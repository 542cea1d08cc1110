import { type AnimatableProperty, type Layer, layerPoseAt, snapToFrame } from '#animation/document';
import { keyNear, type PropertyValues } from '#animation/timeline';
import { propertyLabels } from '#platform';
import { resizeKeepingAspect } from '../canvas/transform/resizeKeepingAspect';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { adjustLayerValues } from './adjustLayerValues';
import { previewFillChange } from './previewFillChange';
import { revertFillPreview } from './revertFillPreview';
import { revertValuePad } from './revertValuePad';
import type { ValueOperations } from './ValueOperations';
import { withValuesAt } from './withValuesAt';

export function createValues(editor: Editor): ValueOperations {
  const { store } = editor;

  function keyLayerValues(layer: Layer, values: PropertyValues, time = editor.state.time): Layer {
    const { view, autoKey } = editor.state;
    const { fps, duration } = view;
    return withValuesAt(layer, values, { time: snapToFrame(time, fps, duration), fps, autoKey });
  }

  /** Makes the change one undo step and selects the property's key at the playhead, if there is one now. */
  function setValues(layer: Layer, values: PropertyValues, property: AnimatableProperty): void {
    store.setState({ playing: false });
    const changed = keyLayerValues(layer, values);
    const { time, view } = editor.state;
    const key = keyNear(changed.tracks[property], snapToFrame(time, view.fps, view.duration), view.fps);
    editor.document.edit({
      label: propertyLabels[property],
      change: changeLayer(layer.id, () => changed),
      ...(key && { selection: { selectedKeys: [{ layerId: layer.id, property, id: key.id }] } }),
    });
  }

  return {
    keyLayerValues,
    previewFillChange: (layerId, step) => previewFillChange(editor, layerId, step),
    revertFillPreview: () => revertFillPreview(editor),
    adjustLayerValues: (layerId, values, phase) => adjustLayerValues(editor, layerId, values, phase),
    revertValuePad: () => revertValuePad(editor),
    setSelectedLayerValues(values) {
      const { selectedLayerId, time, aspectLocked } = editor.state;
      const layer = findEditableLayer(editor, selectedLayerId);
      const [property] = Object.keys(values) as AnimatableProperty[];
      if (!layer || !property) return;
      const side = (['width', 'height'] as const).find((name) => values[name] !== undefined);
      const sizes = side && resizeKeepingAspect(layerPoseAt(layer, time), side, values[side] ?? 0, aspectLocked);
      setValues(layer, { ...values, ...sizes }, property);
    },
    setPropertyValueAtPlayhead(layerId, property, value) {
      const layer = findEditableLayer(editor, layerId);
      if (!layer || !Number.isFinite(value)) return;
      store.setState({ selectedLayerId: layerId });
      setValues(layer, { [property]: value }, property);
    },
  };
}
