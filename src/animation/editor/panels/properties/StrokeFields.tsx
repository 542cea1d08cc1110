import { type Layer, withPaint } from '#animation/document';
import { translate } from '#platform';
import { ColorField } from '#platform/ui';
import { paintedTogether } from '../../layers/chosenLayers';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import { firstStrokeColor } from '../../values/withValuesAt';
import { PropertyField } from './PropertyField';
import { useLiveEdit } from './useLiveEdit';

export function StrokeFields() {
  const stroke = useEditor((state) => selectedLayerOf(state)?.stroke ?? '');
  const { change, end } = useLiveEdit('Обводка', paintedTogether);
  return (
    <>
      <ColorField
        label={translate('Цвет обводки')}
        isNamed
        value={/^#[\da-f]{6}$/i.test(stroke) ? stroke : firstStrokeColor}
        onPreview={(color) => change((layer) => withStroke(layer, color))}
        onDone={end}
      />
      <PropertyField property="strokeWidth" caption="Stroke" min={0} max={200} step={0.5} />
    </>
  );
}

/** A layer without a stroke gets one that can be seen. */
function withStroke(layer: Layer, stroke: string): Layer {
  return { ...withPaint(layer, { stroke }), strokeWidth: layer.strokeWidth || 2 };
}
