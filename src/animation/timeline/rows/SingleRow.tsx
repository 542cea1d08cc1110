/*
 * Shows a single layer as one compact row: its eye button, its bar, its name and a strip of keys.
 * SingleRow finds the layer and renders nothing without one; RowOfLayer lays out the row. The
 * store's mode then decides what the strip holds: the keys of the active property, those of the
 * picked effect, or a summary.
 */
import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import { translate } from '#platform';
import { EffectKeyTrack } from '../effects/workspace/EffectKeyTrack';
import { KeyTrack } from '../keys/KeyTrack';
import type { TimeAxis } from '../panel/TimeAxis';
import { useHeldAt, useOwner, useTimeline } from '../panel/useTimeline';
import { shownPropertyOf } from '../properties/ShownProperty';
import { useTimeInView } from '../ruler/useTimeInView';
import { EyeButton } from './EyeButton';
import { LayerBar } from './LayerBar';
import { type LayerLook, layerLookOf } from './LayerLook';
import styles from './SingleRow.module.css';
import { Strip } from './Strip';
import { SummaryMarks } from './SummaryMarks';
import { useLayerPress } from './useLayerPress';

/** The layer whose property or effect is edited, with the keys of that. */
export function SingleRow({ axis }: { axis: TimeAxis }) {
  // Reduces the layer to its look, which holds no keys, so the row's frame does not depend on
  // them.
  const layer = useOwner(({ project }, core) => {
    const shown = core.layer();
    return shown && layerLookOf(shown, project.compositions);
  });
  return layer && <RowOfLayer layer={layer} axis={axis} />;
}

/**
 * A component of its own because its hooks need a layer: SingleRow can return early without one,
 * while hooks must run in the same order on each render.
 */
function RowOfLayer({ layer, axis }: { layer: LayerLook; axis: TimeAxis }) {
  const { modes } = useTimeline();
  const readOnly = useOwner((input) => input.readOnly);
  // Undefined means that no layers are being chosen. Then the bar is labelled as opening the layer
  // and has no aria-pressed; otherwise it is labelled as selecting it and reports isChosen.
  const chosen = useOwner((input) => input.layerSelection);
  // Checked before the effect, so in property mode the property's keys show even if an effect is
  // still picked.
  const isPropertyMode = useTimeline((state) => state.mode === 'property');
  const isEffectPicked = useTimeline((state) => state.effect !== null);
  const { from, to } = useTimeInView(axis);
  const isChosen = !!chosen?.includes(layer.id);
  // Uses the same press handling as the name in LayerLine, but here the action leads to the
  // layer's tools.
  const press = useLayerPress(layer.id, modes.showLayerTools);
  const { pixelsPerSecond } = axis;
  const length = pixelsPerSecond * axis.duration;
  // Shared by the three kinds of key strip, so they agree on scale and on what is in view.
  const view = { from, to, pixelsPerSecond };

  // The caption is placed at the start of the layer or at the gutter, whichever is further right,
  // plus 8 pixels. With a gutter of 120, a start at 300 puts it at 308, and a start scrolled to
  // -40 puts it at 128.
  return (
    <div className={styles.row}>
      <div className={styles.labels} data-labels>
        <EyeButton layer={layer} isChoosing={!!chosen} isChosen={isChosen} readOnly={readOnly} />
      </div>
      <Strip length={length} className={styles.strip}>
        <LayerBar
          layer={layer}
          pixelsPerSecond={pixelsPerSecond}
          isSelected={false}
          data-track
          data-tooltip="false"
          className={styles.bar}
          aria-label={translate(chosen ? 'Выбрать слой {v0}' : 'Открыть слой {v0}', { v0: layer.name })}
          aria-description={translate('Удерживайте для выбора нескольких слоёв')}
          {...(chosen && { 'aria-pressed': isChosen })}
          {...press}
        />
      </Strip>
      <div
        // Readable at the left end of what shows, as long as the layer does.
        ref={useHeldAt(({ xOf }) => Math.max(xOf(layer.inPoint), axis.gutter) + 8)}
        className={styles.caption}
      >
        {layer.name}
        {layer.locked && <LockSimpleIcon size={12} weight="fill" />}
      </div>
      <Strip length={length} className={styles.keys}>
        {isPropertyMode ? (
          <ActiveTrack {...view} readOnly={readOnly} />
        ) : isEffectPicked ? (
          <EffectKeyTrack {...view} />
        ) : (
          <SummaryMarks {...view} />
        )}
      </Strip>
    </div>
  );
}

/**
 * These props are spread after those of the shown property, so they win where names coincide.
 */
interface ActiveTrackProps {
  pixelsPerSecond: number;
  /** Seconds; keys outside stay out of the page. */
  from: number;
  to: number;
  readOnly: boolean;
}

/** The keys of the property that is edited. */
function ActiveTrack(track: ActiveTrackProps) {
  const layerId = useOwner((input) => input.selected) ?? '';
  // Falls back to 'x', as Lines does when it marks the active property, so both views agree on
  // which one is edited.
  const property = useTimeline((state) => state.activeProperties[layerId] ?? 'x');
  // Without a layer this gives undefined and the track is not rendered, though the hooks around it
  // still run.
  const shown = useOwner((_, core) => {
    const layer = core.layer();
    return layer && shownPropertyOf(layer, property);
  });
  // Two counts come from this list: the track gets only the keys of its own property, but
  // isManySelected looks at the whole selection. One key selected here and one in another layer
  // still make it true.
  const selectedKeys = useOwner((input) => input.selectedKeys);
  return (
    shown && (
      <KeyTrack
        {...shown}
        {...track}
        isActive
        selectedKeys={selectedKeys.filter((key) => key.layerId === layerId && key.property === property)}
        isManySelected={selectedKeys.length > 1}
        reach={22}
      />
    )
  );
}
