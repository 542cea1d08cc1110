import type { AnimationEditorState } from '../../../AnimationEditorState';
import { isShown } from '../../../layers/isShown';
import { shownBounds } from '../../../layers/shownBounds';
import { boxCorner } from '../../transform/boxHandles';
import { toScreen } from '../../view/toScreen';
import { placeFields, useDrawn } from '../useDrawn';
import styles from './overlays.module.css';
import { lineData } from './pathData';

/** A box around each of the layers that are chosen together. */
export function SelectionBoxes() {
  const path = useDrawn(fields, draw);
  return <path ref={path} className={styles.boxes} />;
}

const fields = [...placeFields, 'time', 'selectedLayerIds'] as const satisfies (keyof AnimationEditorState)[];

function draw(path: SVGPathElement, state: AnimationEditorState): void {
  const { view, time, selectedLayerIds } = state;
  const place = toScreen(state);
  const boxes = view.layers
    .filter((layer) => selectedLayerIds?.includes(layer.id) && isShown(layer, time))
    .map((layer) => shownBounds(layer, time, view));
  const aroundBox = [0, 1, 3, 2];
  path.setAttribute(
    'd',
    boxes
      .map((box) =>
        lineData(
          aroundBox.map((corner) => place(boxCorner(box, corner))),
          true,
        ),
      )
      .join(''),
  );
}
