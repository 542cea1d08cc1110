import { GradientEditor } from '#animation/timeline/ui';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import { usePose } from './usePose';

/** The fill's colour or gradient. Only what it shows makes it be drawn again, not every change of the layer. */
export function FillFields() {
  const { store, values } = useEditor();
  const shown = usePose(({ fill, fillGradient, width, height, locked }) => ({
    fill,
    fillGradient,
    width,
    height,
    locked,
  }));
  const layer = selectedLayerOf(store.getState());
  if (!layer || !shown) return null;
  const { width, height } = shown;
  return (
    <div data-edits="fill">
      <GradientEditor
        layer={{ ...layer, width, height }}
        onChange={(step) => values.previewFillChange(layer.id, step)}
      />
    </div>
  );
}
