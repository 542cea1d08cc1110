/*
 * Puts the plane of the graph between its tools: editing and fitting before it, the switch to the
 * curve view, zoom and number fields after it. It keeps no state of its own. Buttons call the
 * graph's edits and gestures, and the result comes back through `shown`, `state` and `scene`. The
 * same view object is handed on to the plane and the fields, so all parts work on the same keys.
 */
import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import { CornersOutIcon } from '@phosphor-icons/react/dist/csr/CornersOut';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { WaveSineIcon } from '@phosphor-icons/react/dist/csr/WaveSine';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { PlotTool, PlotTools } from '../curves/PlotLayout';
import { snapToFrameIndex } from '../curves/snapToFrameIndex';
import type { TimeSource } from '../panel/TimeSource';
import { useTimeSource } from '../panel/useTimeSource';
import type { GraphEditor } from './createGraphEditor';
import { GraphFields } from './GraphFields';
import { GraphPlane } from './GraphPlane';
import type { GraphState, ShownInGraph } from './GraphState';
import styles from './GraphValues.module.css';
import type { GraphScene } from './graphSceneOf';

/** What every part of a graph shows and works on. */
export interface GraphViewProps {
  graph: GraphEditor;
  shown: ShownInGraph;
  /**
   * Apart from `shown`, which has no current time: parts that need it read it with useTimeSource.
   */
  time: TimeSource;
  state: GraphState;
  scene: GraphScene;
  /**
   * Written after values only; times have their own unit.
   */
  unit: string;
  /**
   * Turns stored values into shown ones. It must not be 0, because GraphFields divides by it.
   */
  scale: number;
}

/** All keys of the track with their values over time. */
export function GraphValues(view: GraphViewProps) {
  const { graph, shown, time, state, scene } = view;
  const { keys, selected } = scene;
  // An open edit blocks every button here, even those that only move the view. A disabled graph
  // can still be fitted, zoomed and switched to the curve.
  const isBusy = state.edit !== null;
  const isLocked = shown.disabled || isBusy;
  // Adding is blocked where a key already lies at the snapped time. The tolerance only absorbs
  // rounding errors, as it is far smaller than a frame: about 0.0167 s at 60 fps.
  const isKeyed = useTimeSource(time, (now) => {
    const frameTime = snapToFrameIndex(now, shown.duration, shown.fps);
    return keys.some((key) => Math.abs(key.time - frameTime) <= 1e-7);
  });

  // After a removal the key now at the given index is selected, or else the last: index 2 with two
  // keys left gives the second, and an empty rest gives none. Smoothing needs two keys, as one has
  // no segment. The zoom factors 1.5 and 1/1.5 undo each other unless a limit cuts in.
  return (
    <GraphPlane
      {...view}
      className={styles.values}
      before={
        <PlotTools>
          <PlotTool
            label={translate('Точка')}
            name={translate('Добавить точку графика')}
            icon={<PlusIcon size={16} />}
            disabled={isLocked || isKeyed}
            onClick={graph.edits.addPoint}
          />
          <PlotTool
            label={translate('Удалить')}
            name={translate('Удалить точку графика')}
            icon={<TrashIcon size={16} />}
            disabled={isLocked || !selected}
            onClick={() =>
              selected && graph.edits.removePoint(selected.id, (rest, index) => rest[index] ?? rest.at(-1))
            }
          />
          <PlotTool
            label={translate('Плавно')}
            name={translate('Сгладить график')}
            icon={<WaveSineIcon size={16} />}
            aria-pressed={scene.isSmoothing}
            disabled={isLocked || keys.length < 2}
            onClick={graph.edits.toggleSmoothing}
          />
          <PlotTool
            label={translate('Вписать')}
            name={translate('Показать весь график')}
            icon={<CornersOutIcon size={16} />}
            disabled={isBusy}
            onClick={graph.gestures.fit}
          />
        </PlotTools>
      }
      after={
        <div className={styles.side}>
          <PlotTools>
            <PlotTool
              label={translate('Кривая движения')}
              icon={<BezierCurveIcon size={16} />}
              disabled={isBusy}
              onClick={() => graph.showView('curve')}
            />
          </PlotTools>
          <div className={styles.zoom}>
            <IconButton
              label={translate('Уменьшить график')}
              disabled={isBusy}
              onClick={() => graph.gestures.zoom(1 / 1.5)}
            >
              <MinusIcon />
            </IconButton>
            <IconButton
              label={translate('Увеличить график')}
              disabled={isBusy}
              onClick={() => graph.gestures.zoom(1.5)}
            >
              <PlusIcon />
            </IconButton>
          </div>
          <GraphFields {...view} />
        </div>
      }
    />
  );
}
