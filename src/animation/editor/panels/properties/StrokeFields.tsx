/*
 * Edits the colour and width of the selected layer's stroke. The colour goes through a live edit
 * that ends when the picker is done, while the width is a plain `PropertyField`.
 */
import { type Layer, withPaint } from '#animation/document';
import { colorAlpha, colorWithAlpha } from '#animation/timeline';
import { translate } from '#platform';
import { ColorField } from '#platform/ui';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import { hasStroke, strokedTogether } from '../../values/strokedTogether';
import { firstStrokeColor } from '../../values/withValuesAt';
import { PropertyField } from './PropertyField';
import { useLiveEdit } from './useLiveEdit';

export function StrokeFields() {
  const stroke = useEditor((state) => selectedLayerOf(state)?.stroke ?? '');
  // `strokedTogether` decides which layers the colour reaches, in place of the hook's default, the
  // selected layer alone.
  const { change, end } = useLiveEdit('Обводка', strokedTogether);
  return (
    <>
      <ColorField
        label={translate('Цвет обводки')}
        isNamed
        value={/^#(?:[\da-f]{2}){3,4}$/i.test(stroke) ? stroke.slice(0, 7) : firstStrokeColor}
        onPreview={(color) => change((layer) => withStroke(layer, color))}
        onDone={end}
      />
      <PropertyField property="strokeWidth" caption="Stroke" min={0} max={200} step={0.5} />
    </>
  );
}

/** The stroke keeps its opacity. A layer without one gets one that can be seen. */
function withStroke(layer: Layer, color: string): Layer {
  // A picked colour carries no opacity, so the old one is put back. A gradient or a missing stroke
  // has no single colour to take it from, and the picked colour is used as it is.
  const stroke = hasStroke(layer) && !layer.strokeGradient ? colorWithAlpha(color, colorAlpha(layer.stroke)) : color;
  // With `||`, a width of 0 becomes 2 as well, otherwise the new colour would stay invisible.
  return { ...withPaint(layer, { stroke }), strokeWidth: layer.strokeWidth || 2 };
}
