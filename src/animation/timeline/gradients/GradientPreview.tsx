/*
 * Draws the gradient as an SVG text with the origin in the middle of the layer, and shows it as an
 * image from a data URL.
 */
import { gradientToSvg, type LayerGradient } from '#animation/document';
import { translate } from '#platform';
import { classNames } from '#platform/ui';
import styles from './GradientEditor.module.css';
import { type LayerSize, solidSize } from './gradientMatrixOnLayer';

/** The gradient as it fills the layer's box, which is stretched to the room that there is. */
export function GradientPreview({ gradient, layer }: { gradient: LayerGradient; layer: LayerSize }) {
  // Neither side is below 0.001, so the view box has an area even for an empty layer.
  const [width, height] = solidSize(layer);
  const box = `x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"`;
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="120" viewBox="${-width / 2} ${-height / 2} ${width} ${height}" preserveAspectRatio="none"><defs>${gradientToSvg(gradient, 'fill', layer)}</defs><rect ${box} fill="url(#fill)"/></svg>`;
  // The text must be encoded: a bare "#", as in `url(#fill)`, would end the data of the URL.
  return (
    <img
      className={classNames('checkerboard', styles.preview)}
      alt={translate('Предпросмотр градиента')}
      src={`data:image/svg+xml,${encodeURIComponent(picture)}`}
      draggable={false}
    />
  );
}
