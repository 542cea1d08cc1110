import type { AnimationEditorState } from '../../../AnimationEditorState';
import { selectionFrameOf } from '../../transform/selectionFrame';
import { handleFields, useDrawn } from '../useDrawn';
import { Marks, markData } from './Marks';
import styles from './overlays.module.css';
import { lineData, setPaths } from './pathData';

/** The frame around the selection, with what the pointer can take hold of. */
export function SelectionHandles() {
  const group = useDrawn(handleFields, draw);
  return (
    <g ref={group}>
      <path className={styles.frame} />
      <path className={styles.stem} />
      <Marks kind="sides" />
      <Marks kind="corners" />
      <Marks kind="turning" />
      <Marks kind="anchor" />
    </g>
  );
}

function draw(group: SVGGElement, state: AnimationEditorState): void {
  const frame = selectionFrameOf(state);
  const { corners = [], cornerHandles = [], sides = [], turning = null } = frame ?? {};
  const [topLeft, topRight, bottomLeft, bottomRight] = corners;
  const marks = [
    sides.filter((side) => side !== null),
    cornerHandles,
    turning ? [turning.handle] : [],
    turning ? [turning.anchor] : [],
  ].flatMap(markData);
  const data = [
    frame ? lineData([topLeft, topRight, bottomRight, bottomLeft], true) : '',
    turning ? lineData([turning.foot, turning.handle]) : '',
    ...marks,
  ];
  setPaths(group, data);
  group.classList.toggle(styles.locked, frame?.isLocked === true);
}
