import { type Layer, withEvenScale } from '#animation/document';
import { translate } from '#platform';
import { CheckBox } from '#platform/ui';
import { changeLayer } from '../../document/Edit';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';

/** Cuts the layer's content to its rounded box, and pictures to the frame to which they were pulled. `label` is a source text. */
export function ClipSwitch({ label }: { label: string }) {
  const editor = useEditor();
  const { id = '', isClipped } = useEditor((state) => {
    const layer = selectedLayerOf(state);
    return { id: layer?.id, isClipped: layer?.clipToRoundedBounds ?? false };
  });
  return (
    <CheckBox
      checked={isClipped}
      onChange={(clipToRoundedBounds) => {
        const inFrame = (layer: Layer) =>
          clipToRoundedBounds && !layer.compositionId ? withEvenScale(layer, editor.state.time) : layer;
        editor.document.edit({ label, change: changeLayer(id, (now) => ({ ...inFrame(now), clipToRoundedBounds })) });
      }}
    >
      {translate(label)}
    </CheckBox>
  );
}
