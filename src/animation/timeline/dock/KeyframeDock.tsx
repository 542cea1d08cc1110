/*
 * Joins the tabs, the ready-made curves and the key buttons for one group of properties.
 * `useDockKeys` finds the keys around the playhead, and its one result decides which buttons work,
 * which curve is marked and which keys a chosen curve goes to. Edits leave through the callbacks,
 * so they show here only once the owner passes in a changed `layer`.
 */
import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { useState } from 'react';
import {
  type AnimatableProperty,
  type KeyframeGroup,
  type KeyRef,
  keyframeGroupProperties,
  type Layer,
  layerPoseAt,
  type Track,
} from '#animation/document';
import { translate } from '#platform';
import { Button, classNames, IconButton } from '#platform/ui';
import { CurveGlyph } from '../curves/CurveGlyph';
import type { EasingCurve } from '../curves/EasingCurve';
import { keySwitch } from '../keys/keySwitch';
import type { TimeSource } from '../panel/TimeSource';
import { useTimeSource } from '../panel/useTimeSource';
import { DockTabs } from './DockTabs';
import { EasingStrip } from './EasingStrip';
import styles from './KeyframeDock.module.css';
import { keyframeDockGroups } from './keyframeDockGroups';
import { useDockKeys } from './useDockKeys';

interface KeyframeDockProps {
  layer: Layer;
  fps: number;
  time: TimeSource;
  group: KeyframeGroup;
  /** Looking at the keys and going from one to the next stays possible. */
  disabled?: boolean;
  /**
   * Only picks the status text and its look; no button here depends on it.
   */
  autoKey: boolean;
  onGroup(group: KeyframeGroup): void;
  /** Removes the group's keys at the playhead, or adds those that are missing. */
  onToggleKeys(group: KeyframeGroup): void;
  /** Gives these keys a curve. */
  onEase(keys: readonly KeyRef[], curve: EasingCurve): void;
  /**
   * Gets a single property, since the group may hold several and the graph is asked for one.
   */
  onOpenGraph(property: AnimatableProperty): void;
  /**
   * The whole group goes along, because a jump is enabled as soon as one of its properties has a
   * key on that side.
   */
  onJump(direction: 'prev' | 'next', properties: readonly AnimatableProperty[]): void;
}

/** Keys a layer's properties by groups, such as both coordinates of its position at once. */
export function KeyframeDock({
  layer,
  fps,
  time,
  group,
  disabled: isDisabled = false,
  autoKey,
  onGroup,
  onToggleKeys,
  onEase,
  onOpenGraph,
  onJump,
}: KeyframeDockProps) {
  // Independent of the group, so the curves stay open when another tab is chosen.
  const [isCurveOpen, setCurveOpen] = useState(false);
  // The order matters: the graph opens for the first property whose values differ, or for the
  // first of the list when none does.
  const properties = keyframeGroupProperties(group);
  // `curve` is that of the first reference, yet easing goes to all `references`. With keys at
  // frames 10 and 30 and the playhead at 40, the last key leads nowhere, so the reference is the
  // key at 10 and `isArrival` is true, which disables holding. With a single key, that key is the
  // reference itself and `isArrival` is false.
  const { isKeyed, hasPrevious, hasNext, references, curve, isArrival } = useDockKeys(layer, group, time, fps);

  return (
    <section aria-label={translate('Режим ключей: Alight Motion')} className={styles.dock}>
      <div className={styles.layout} data-curve={isCurveOpen || undefined}>
        <DockTabs layer={layer} chosen={group} onChoose={onGroup} />
        {isCurveOpen && (
          <EasingStrip
            curve={curve}
            canHold={!isArrival}
            isDisabled={isDisabled}
            onEase={(curve) => onEase(references, curve)}
            onOpenGraph={() => onOpenGraph(properties.find((name) => isMoving(layer.tracks[name])) ?? properties[0])}
          />
        )}
        <div className={styles.keys}>
          <IconButton
            label={translate('Перейти к предыдущему ключу')}
            disabled={!hasPrevious}
            onClick={() => onJump('prev', properties)}
          >
            <CaretLeftIcon />
          </IconButton>
          <IconButton
            label={translate(isKeyed ? 'Удалить ключ' : 'Добавить ключ')}
            className={classNames(styles.key, isKeyed && styles.keyed)}
            disabled={isDisabled}
            {...keySwitch(isKeyed, () => onToggleKeys(group))}
          >
            <DiamondIcon weight={isKeyed ? 'fill' : 'regular'} />
            <span className={styles.badge}>{isKeyed ? <MinusIcon weight="bold" /> : <PlusIcon weight="bold" />}</span>
          </IconButton>
          <IconButton
            label={translate('Перейти к следующему ключу')}
            disabled={!hasNext}
            onClick={() => onJump('next', properties)}
          >
            <CaretRightIcon />
          </IconButton>
          <Button
            kind="quiet"
            icon={<CurveGlyph path="M4 20C17 20 13 0 26 0" />}
            className={styles.curve}
            aria-pressed={isCurveOpen}
            onClick={() => setCurveOpen(!isCurveOpen)}
          >
            {translate('Кривая')}
          </Button>
          <p className={classNames(styles.status, !autoKey && !curve && styles.asking)}>
            <ValueText layer={layer} group={group} time={time} />
            {translate(autoKey ? 'Авто-ключи активны' : curve ? 'Авто-ключи выключены' : 'Сначала поставьте ключ ◇')}
          </p>
        </div>
      </div>
    </section>
  );
}

/** A curve says nothing where all keys have the same value, as those of X in a leap upwards. */
function isMoving(track: Track = []): boolean {
  // Comparing with the first key is enough: values 0, 0, 5 differ at the third. A missing or empty
  // track gives false without reading `track[0].value`, and so does a single key.
  return track.some(({ value }) => value !== track[0].value);
}

/**
 * Follows time by itself, so that a value which changes while playing need not draw the tabs and
 * buttons again.
 */
function ValueText({ layer, group, time }: Pick<KeyframeDockProps, 'layer' | 'group' | 'time'>) {
  const shown = keyframeDockGroups.find(({ id }) => id === group);
  return <strong>{useTimeSource(time, (now) => shown?.valueText(layerPoseAt(layer, now)))}</strong>;
}
