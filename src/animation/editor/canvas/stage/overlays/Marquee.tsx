import type { Vector } from '#basics';
import type { AnimationEditorState } from '../../../AnimationEditorState';
import { toScreen } from '../../view/toScreen';
import { useDrawn } from '../useDrawn';
import styles from './overlays.module.css';
import { lineData } from './pathData';

/** The selection frame while it is drawn. */
export function Marquee() {
  const path = useDrawn(fields, draw);
  return <path ref={path} className={styles.marquee} />;
}

const fields = ['marquee'] as const satisfies (keyof AnimationEditorState)[];

function draw(path: SVGPathElement, state: AnimationEditorState): void {
  const [from, to]: readonly Vector[] = state.marquee?.map(toScreen(state)) ?? [];
  path.setAttribute('d', from ? lineData([from, [to[0], from[1]], to, [from[0], to[1]]], true) : '');
}
