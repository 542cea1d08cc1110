import type { Vector } from '#basics';
import type { AnimationEditorState } from '../../../AnimationEditorState';
import { toScreen } from '../../view/toScreen';
import { useDrawn } from '../useDrawn';
import styles from './overlays.module.css';
import { lineData } from './pathData';

/** The composition's middle lines while something is dragged, and the lines that it has snapped to. */
export function SnapLines() {
  const group = useDrawn(fields, draw);
  return (
    <g ref={group}>
      <path className={styles.middle} />
      <path className={styles.middle} />
      <path className={styles.guide} />
      <path className={styles.guide} />
    </g>
  );
}

const fields = ['snapGuides'] as const satisfies (keyof AnimationEditorState)[];

function draw(group: SVGGElement, state: AnimationEditorState): void {
  const { snapGuides, view } = state;
  const paths = group.querySelectorAll('path');
  const place = toScreen(state);
  for (const axis of [0, 1] as const) {
    /** Across the whole composition. */
    const lineAt = (value: number) => {
      const ends: Vector[] = axis
        ? [
            [0, value],
            [view.width, value],
          ]
        : [
            [value, 0],
            [value, view.height],
          ];
      return lineData(ends.map(place));
    };
    const guide = snapGuides?.[axis];
    const [middle, line] = [paths[axis], paths[axis + 2]];
    middle.setAttribute('d', snapGuides ? lineAt((axis ? view.height : view.width) / 2) : '');
    middle.classList.toggle(styles.reached, guide?.kind === 'center');
    line.setAttribute('d', guide ? lineAt(guide.value) : '');
  }
}
