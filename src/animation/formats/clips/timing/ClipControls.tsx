/*
 * Edits a copy of the layer in a dialog and hands it over only when it is applied; closing drops
 * it. Every button, here or in the source controls, makes a whole new layer and passes it to
 * `change`, which also keeps what the layer alone can't tell: how it was before its speed changed,
 * and the rate it last played at.
 */
import { ArrowLineLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowLineLeft';
import { ArrowLineRightIcon } from '@phosphor-icons/react/dist/csr/ArrowLineRight';
import { useState } from 'react';
import {
  type AnimationProject,
  type Layer,
  plainSourceTime,
  splitTimeInLayer,
  trimLayerStartAt,
  withMotionsAt,
  withMovedEnd,
} from '#animation/document';
import { sameJson } from '#basics';
import { numberText, translate } from '#platform';
import { Button, DialogActions, ModalDialog } from '#platform/ui';
import styles from './ClipControls.module.css';
import { SourceTimeControls } from './SourceTimeControls';

/**
 * The owner keeps the project: nothing here writes to it.
 */
interface ClipControlsProps {
  layer: Layer;
  /** The edited composition as a project. */
  project: AnimationProject;
  /** The playhead, in seconds. */
  time: number;
  /**
   * Gets the whole edited layer, and can't be called while the draft equals the original.
   */
  onApply(layer: Layer): void;
  onClose(): void;
}

/** When a layer shows and, for a clip or a group, how its source plays. Nothing changes before it is applied. */
export function ClipControls({ layer, project, time, onApply, onClose }: ClipControlsProps) {
  // The props are read only when the dialog mounts. A layer that is already frozen has rate 0, so
  // it would play on at 1.
  const [{ draft, unsped, playedRate }, setState] = useState({
    draft: layer,
    unsped: layer,
    playedRate: rateOf(layer) || 1,
  });
  // Without `before` the new layer becomes the one that later speeds are worked out from, as after
  // a trim or a reversal. A speed button passes the former one instead. Rate 0 leaves playedRate
  // alone: a clip frozen at 2× goes on at 2×.
  const change = (next: Layer, before = next) =>
    setState((state) => ({ draft: next, unsped: before, playedRate: rateOf(next) || state.playedRate }));
  // Undefined where the playhead gives no place to cut, which disables both trim buttons.
  const cut = splitTimeInLayer(draft, project.fps, time);
  // Looked up by the draft's id; a layer that shows no composition finds none and gets the hint.
  const source = project.compositions?.find(({ id }) => id === draft.compositionId);
  return (
    <ModalDialog title={translate('Время слоя')} onClose={onClose}>
      <p className={styles.layer}>
        <span className={styles.name}>{layer.name}</span>
        <span className={styles.time}>
          {`${numberText(draft.inPoint)}–${numberText(draft.outPoint)}`} {translate('с')}
        </span>
      </p>
      <div className={styles.pair}>
        <Button
          icon={<ArrowLineLeftIcon />}
          disabled={cut === undefined}
          onClick={() =>
            cut !== undefined && change(trimLayerStartAt(withMotionsAt(draft, 'in', cut, project.fps), cut, project))
          }
        >
          {translate('Обрезать слева')}
        </Button>
        <Button
          icon={<ArrowLineRightIcon />}
          disabled={cut === undefined}
          onClick={() => cut !== undefined && change(withMovedEnd(draft, cut, project))}
        >
          {translate('Обрезать справа')}
        </Button>
      </div>
      {source ? (
        <SourceTimeControls
          layer={draft}
          unsped={unsped}
          playedRate={playedRate}
          source={source}
          project={project}
          time={time}
          onChange={change}
        />
      ) : (
        <p className={styles.hint}>
          {translate('Скорость и реверс доступны для групп и клипов. Объедините слои в группу на таймлайне.')}
        </p>
      )}
      <DialogActions>
        <Button kind="main" disabled={sameJson(draft, layer)} onClick={() => onApply(draft)}>
          {translate('Применить')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}

/**
 * 0 means frozen, and a negative rate plays backwards.
 */
const rateOf = ({ sourceTime = plainSourceTime }: Layer) => sourceTime.rate;
