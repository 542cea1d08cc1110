import type { KeyboardEvent } from 'react';
import type { Track } from '#animation/document';
import { clamp } from '#basics';
import { numberText, translate } from '#platform';
import { classNames, remembered } from '#platform/ui';
import { isForEditor } from '../keys/isForEditor';
import { keysApart } from '../keys/keysApart';
import type { GraphEditor } from './createGraphEditor';
import styles from './GraphPoints.module.css';
import type { GraphPlot } from './graphPlotOf';

interface GraphPointsProps {
  graph: GraphEditor;
  keys: Track;
  plot: GraphPlot;
  selectedId: string | null;
  /** The key in somebody's hand. It stays in sight at the edge when it is dragged beyond. */
  heldId: string | undefined;
  isDisabled: boolean;
  unit: string;
  scale: number;
  helpId: string;
}

/** A point for each key. The plane below takes its pointers, it takes its keys. They aren't drawn again while only the time moves. */
export const GraphPoints = remembered(function GraphPoints({
  keys,
  plot,
  selectedId,
  heldId,
  ...shared
}: GraphPointsProps) {
  const points = keys.map((key, k) => {
    const isHeld = key.id === heldId;
    const y = plot.y(key.value);
    return {
      key,
      number: k + 1,
      left: plot.x(key.time),
      top: isHeld ? clamp(y, plot.top, plot.top + plot.height) : y,
      isShown: isHeld || plot.shows(key.time, key.value),
    };
  });
  const apart = keysApart(
    points,
    ({ left, top }) => [left, top],
    ({ key }) => key.id === selectedId || key.id === heldId,
    6,
  );
  const places = apart
    .filter(({ key, isShown }) => isShown && key.id !== selectedId)
    .map(({ left, top }) => `M${left} ${top}`);
  // One drawing for all: thousands of them would take the browser seconds. The selected point covers its mark, so dragging it changes nothing here.
  const marks = (size: number) =>
    places.map((place) => `${place}m0 ${-size}l${size} ${size}l${-size} ${size}l${-size}${-size}z`).join('');
  return (
    <>
      <svg aria-hidden="true" className={styles.marks}>
        <path d={marks(10)} className={styles.halo} />
        <path d={marks(7.5)} />
      </svg>
      {apart.map(({ key, ...place }) => (
        <GraphPoint
          key={key.id}
          {...shared}
          {...place}
          id={key.id}
          time={key.time}
          value={key.value}
          isSelected={key.id === selectedId}
        />
      ))}
    </>
  );
});

interface GraphPointProps extends Pick<GraphPointsProps, 'graph' | 'isDisabled' | 'unit' | 'scale' | 'helpId'> {
  id: string;
  /** From 1. */
  number: number;
  time: number;
  value: number;
  /** On the plane, in pixels. */
  left: number;
  top: number;
  isShown: boolean;
  isSelected: boolean;
}

const GraphPoint = remembered(function GraphPoint({
  graph,
  id,
  number,
  time,
  value,
  left,
  top,
  isShown,
  isSelected,
  isDisabled,
  unit,
  scale,
  helpId,
}: GraphPointProps) {
  /** Removes the selected point, which needn't be the one that has the focus. */
  function removeByKey(focused: HTMLElement) {
    // The first that is left gets the selection, and the focus with it: the next Delete must not reach the editor.
    const left = focused.parentElement?.querySelector<HTMLElement>('[data-key-id][aria-current="false"]:not(:focus)');
    left?.focus({ preventScroll: true });
    graph.edits.removePoint(graph.scene().selected?.id ?? id, ([first]) => first);
  }

  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    if (isForEditor(event)) return;
    const { edits } = graph;
    const { currentTarget } = event;
    const step = event.shiftKey ? 10 : 1;
    const reactions: Record<string, () => void> = {
      Escape: graph.cancelGestures,
      Delete: () => removeByKey(currentTarget),
      Backspace: () => removeByKey(currentTarget),
      ArrowLeft: () => edits.nudgePoint(id, -step, 0),
      ArrowRight: () => edits.nudgePoint(id, step, 0),
      ArrowUp: () => edits.nudgePoint(id, 0, step),
      ArrowDown: () => edits.nudgePoint(id, 0, -step),
    };
    const react = reactions[event.key];
    if (!react) return;
    event.preventDefault();
    event.stopPropagation();
    react();
  }

  const place = `${time.toFixed(3)} ${translate('с')} · ${numberText(value * scale)}${unit}`;
  return (
    <button
      type="button"
      role="slider"
      data-key-id={id}
      // Out of sight, but not out of the page: a point that is nudged away keeps the focus.
      className={classNames(styles.point, !isShown && styles.outside)}
      tabIndex={isShown ? 0 : -1}
      style={{ left, top }}
      aria-label={translate('Точка графика {n}', { n: number })}
      aria-current={isSelected}
      aria-valuenow={value * scale}
      aria-valuetext={place}
      aria-describedby={helpId}
      aria-disabled={isDisabled}
      data-tooltip={place}
      onKeyDown={onKeyDown}
      onClick={({ detail }) => {
        // Only a key press: the pointer has done its work before the click.
        if (!detail) graph.edits.selectPoint(id);
      }}
    />
  );
});
