import { contourToPathData } from '#animation/document';
import type { Vector } from '#basics';
import type { AnimationEditorState } from '../../../AnimationEditorState';
import { editedContourOf } from '../../paths/pointEditor';
import { handleFields, useDrawn } from '../useDrawn';
import { Marks, markData } from './Marks';
import styles from './overlays.module.css';
import { lineData, setPaths } from './pathData';

/** The edited path with its vertices, and the tangents of the selected one. */
export function PointEditor() {
  const group = useDrawn(handleFields, draw);
  return (
    <g ref={group}>
      <path className={styles.frame} />
      <path className={styles.tangent} />
      <Marks kind="tangents" />
      <Marks kind="vertices" />
      <Marks kind="chosenVertex" />
    </g>
  );
}

function draw(group: SVGGElement, state: AnimationEditorState): void {
  const contour = editedContourOf(state);
  const { v = [], i = [], o = [] } = contour ?? {};
  const chosen = state.selectedPointIndex ?? -1;
  const vertex = v[chosen];
  const ends = (vertex ? [i[chosen], o[chosen]] : [])
    .filter(([dx, dy]) => dx || dy)
    .map(([dx, dy]): Vector => [vertex[0] + dx, vertex[1] + dy]);
  const marks = [ends, v.filter((other) => other !== vertex), vertex ? [vertex] : []].flatMap(markData);
  const data = [
    contour ? contourToPathData(contour) : '',
    ends.map((end) => lineData([vertex, end])).join(''),
    ...marks,
  ];
  setPaths(group, data);
}
