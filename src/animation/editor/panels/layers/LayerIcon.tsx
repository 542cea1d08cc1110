/*
 * Picks a mark for a layer by what it holds and sets the layer's colour on the tile around it,
 * from which `ShapeMark` takes its fill through `currentColor`.
 */
import { FileSvgIcon } from '@phosphor-icons/react/dist/csr/FileSvg';
import { PenNibIcon } from '@phosphor-icons/react/dist/csr/PenNib';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import type { Layer } from '#animation/document';
import { colorOnPanel, layerColor } from '#animation/timeline';
import { useEditor } from '../../useEditor';
import styles from './LayerIcon.module.css';
import { ShapeMark } from './ShapeMark';

/** A small picture of the layer, in its own colour. */
export function LayerIcon({ layer }: { layer: Layer }) {
  const { state } = useEditor();
  const color = colorOnPanel(layerColor(layer, state.project.compositions));
  return (
    <span className={styles.tile} style={{ color }} aria-hidden="true">
      <Mark layer={layer} />
    </span>
  );
}

/**
 * The first match wins. A layer with artwork still has a `kind`, such as 'rectangle', so the
 * image, the composition and the artwork must be asked about before it.
 */
function Mark({ layer }: { layer: Layer }) {
  if (layer.image) return <img src={layer.image.source} alt="" loading="lazy" decoding="async" draggable={false} />;
  if (layer.compositionId) return <StackIcon weight="fill" />;
  if (layer.svg) return <FileSvgIcon weight="fill" />;
  if (layer.kind === 'path') return <PenNibIcon weight="fill" />;
  return <ShapeMark kind={layer.kind} sides={layer.sides} />;
}
