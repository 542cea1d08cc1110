/*
 * Draws the graph as one SVG: axis lines with their labels, the whole curve, the shown segment
 * over it and the playhead. The plot gives the pixel area and the functions x and y that turn
 * times and values into pixels, so all layers agree on places. Curve, segment and playhead are
 * clipped to the plane, while the labels lie outside the clipped group and may stand beyond its
 * edges.
 */
import { useId, useMemo } from 'react';
import { translate } from '#platform';
import { trackCurvePath } from '../curves/trackCurvePath';
import type { TimeSource } from '../panel/TimeSource';
import { useTimeSource } from '../panel/useTimeSource';
import styles from './GraphDrawing.module.css';
import type { ShownInGraph } from './GraphState';
import type { GraphPlot } from './graphPlotOf';
import type { GraphScene } from './graphSceneOf';

interface GraphDrawingProps {
  shown: ShownInGraph;
  time: TimeSource;
  scene: GraphScene;
  plot: GraphPlot;
}

/** The track's value over time, with its axes and the playhead. The shown segment stands out. */
export function GraphDrawing({
  shown: { duration, fallback },
  time,
  scene: { keys, segment },
  plot,
}: GraphDrawingProps) {
  const { left, top, width, height, marks, x, y } = plot;
  const [planeId, segmentId] = [useId(), useId()];
  // GraphPlane keeps the same plot while size, window and scale stay the same, so x and y stay
  // too. A new x or y on each render would build the whole path again each time.
  const path = useMemo(() => trackCurvePath(keys, duration, fallback, x, y), [keys, duration, fallback, x, y]);
  const right = left + width;
  const bottom = top + height;
  // With segment -1, or with no key after it, `end` is undefined and no segment is drawn.
  const [start, end] = segment < 0 ? [] : [keys[segment], keys[segment + 1]];

  return (
    <svg aria-hidden="true">
      <clipPath id={planeId}>
        <rect x={left} y={top} width={width} height={height} />
      </clipPath>
      {marks.map((mark, k) => (
        <g key={mark.time} className={styles.axis}>
          <path d={`M${left} ${y(mark.value)}H${right}`} />
          <text x={left - 14} y={y(mark.value)} className={styles.value}>
            {mark.text}
          </text>
          <text x={x(mark.time)} y={bottom + 16} textAnchor={anchors[k]}>
            {mark.time.toFixed(2)} {translate('с')}
          </text>
        </g>
      ))}
      <g clipPath={`url("#${planeId}")`}>
        <path className={styles.track} d={path} />
        {start && end && (
          <>
            <clipPath id={segmentId}>
              <rect x={x(start.time)} y={top} width={x(end.time) - x(start.time)} height={height} />
            </clipPath>
            <path
              className={styles.segment}
              d={trackCurvePath([start, end], duration, fallback, x, y)}
              clipPath={`url("#${segmentId}")`}
            />
          </>
        )}
        <GraphPlayhead time={time} plot={plot} />
      </g>
    </svg>
  );
}

/**
 * Reads the time in a component of its own, so that an update from the hook draws only this line
 * again and not the axes and curves.
 */
function GraphPlayhead({ time, plot: { x, top, height } }: Pick<GraphDrawingProps, 'time' | 'plot'>) {
  const place = useTimeSource(time, x);
  return <path className={styles.playhead} d={`M${place} ${top}v${height}`} />;
}

/**
 * By the index of a mark: the first time label begins at its place, the second is centred on it,
 * the third ends there.
 */
const anchors = ['start', 'middle', 'end'] as const;
