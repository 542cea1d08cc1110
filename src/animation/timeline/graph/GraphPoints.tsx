import type { KeyboardEvent } from 'react';
import { clamp, type Track } from '#animation/document';
import { translate } from '#platform';
import { classNames, remembered } from '#platform/ui';
import { numberText } from '../numbers/numberText';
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
  graph,
  keys,
  plot,
  selectedId,
  heldId,
  isDisabled,
  unit,
  scale,
  helpId,
}: GraphPointsProps) {
  function removeByKey(point: HTMLElement, id: string) {
    // The first that is left gets the selection, and the focus with it: the next Delete must not reach the editor.
    point.parentElement?.querySelector<HTMLElement>('[data-key-id]:not(:focus)')?.focus({ preventScroll: true });
    graph.edits.removePoint(id, ([first]) => first);
  }

  function onKeyDown(event: KeyboardEvent<HTMLElement>, id: string) {
    const { edits } = graph;
    const { currentTarget } = event;
    const step = event.shiftKey ? 10 : 1;
    const reactions: Record<string, () => void> = {
      Escape: graph.cancelGestures,
      Delete: () => removeByKey(currentTarget, id),
      Backspace: () => removeByKey(currentTarget, id),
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

  return keys.map(({ id, time, value }, k) => {
    const isShown = id === heldId || plot.shows(time, value);
    const y = plot.y(value);
    return (
      <button
        key={id}
        type="button"
        data-key-id={id}
        // Out of sight, but not out of the page: a point that is nudged away keeps the focus.
        className={classNames(styles.point, !isShown && styles.outside)}
        tabIndex={isShown ? 0 : -1}
        style={{ left: plot.x(time), top: id === heldId ? clamp(y, plot.top, plot.top + plot.height) : y }}
        aria-label={translate('Точка графика {n}', { n: k + 1 })}
        aria-pressed={id === selectedId}
        aria-describedby={helpId}
        aria-disabled={isDisabled}
        data-tooltip={`${time.toFixed(3)} ${translate('с')} · ${numberText(value * scale)}${unit}`}
        onKeyDown={(event) => onKeyDown(event, id)}
        onClick={({ detail }) => {
          // Only a key press: the pointer has done its work before the click.
          if (!detail) graph.edits.selectPoint(id);
        }}
      />
    );
  });
});
