import { translate } from '#platform';
import { CheckBox } from '#platform/ui';
import { changeLayer } from '../../document/Edit';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';

/** Cuts the layer's content to its rounded box. `label` is a source text. */
export function ClipSwitch({ label }: { label: string }) {
  const { document } = useEditor();
  const { id = '', isClipped } = useEditor((state) => {
    const layer = selectedLayerOf(state);
    return { id: layer?.id, isClipped: layer?.clipToRoundedBounds ?? false };
  });
  return (
    <CheckBox
      checked={isClipped}
      onChange={(clipToRoundedBounds) =>
        document.edit({ label, change: changeLayer(id, (now) => ({ ...now, clipToRoundedBounds })) })
      }
    >
      {translate(label)}
    </CheckBox>
  );
}
