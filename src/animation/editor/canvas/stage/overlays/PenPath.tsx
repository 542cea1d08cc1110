import { contourToPathData } from '#animation/document';
import type { Vector } from '#basics';
import type { AnimationEditorState } from '../../../AnimationEditorState';
import { brushOf } from '../../strokes/brushOf';
import { screenScale } from '../../view/screenScale';
import { toScreen } from '../../view/toScreen';
import { placeFields, useDrawn } from '../useDrawn';
import { Marks, markData } from './Marks';
import styles from './overlays.module.css';
import { lineData, setPaths } from './pathData';

/** What the pen or the hand is drawing. */
export function PenPath() {
  const group = useDrawn(fields, draw);
  return (
    <g ref={group} className={styles.pen}>
      <path className={styles.halo} />
      <path className={styles.stroke} />
      <path className={styles.tangent} />
      <Marks kind="tangents" />
      <Marks kind="penPoints" />
      <Marks kind="firstPenPoint" />
    </g>
  );
}

const fields = [...placeFields, 'penPoints', 'penGround'] as const satisfies (keyof AnimationEditorState)[];

function draw(group: SVGGElement, state: AnimationEditorState): void {
  // Points that can be bent have tangents from the start.
  const isStroke = state.penPoints[0]?.outX === undefined;
  group.toggleAttribute('data-freehand', isStroke);
  // As wide as the layer will be, and in its colour.
  const { stroke, strokeWidth } = brushOf(state);
  group.style.setProperty('--width', `${strokeWidth * screenScale(state)}px`);
  group.style.setProperty('--ink', stroke);
  setPaths(group, isStroke ? ['', strokeData(state)] : penData(state));
}

function strokeData(state: AnimationEditorState): string {
  const place = toScreen(state);
  return lineData(state.penPoints.map(({ x, y }) => place([x, y])));
}

function penData(state: AnimationEditorState): string[] {
  const place = toScreen(state);
  const scale = place([1, 0])[0] - place([0, 0])[0];
  const v = state.penPoints.map(({ x, y }) => place([x, y]));
  const o = state.penPoints.map(({ outX = 0, outY = 0 }): Vector => [outX * scale, outY * scale]);
  const i = state.penPoints.map(({ inX = 0, inY = 0 }): Vector => [inX * scale, inY * scale]);
  const pulled = v.flatMap(([x, y], k): Vector[][] => {
    const [[inX, inY], [outX, outY]] = [i[k], o[k]];
    if (!outX && !outY) return [];
    return [
      [
        [x + inX, y + inY],
        [x, y],
        [x + outX, y + outY],
      ],
    ];
  });
  const marks = [pulled.map(([, , end]) => end), v.slice(1), v.slice(0, 1)].flatMap(markData);
  const line = contourToPathData({ v, i, o, c: false });
  return [line, line, pulled.map((line) => lineData(line)).join(''), ...marks];
}
