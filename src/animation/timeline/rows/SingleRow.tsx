import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import type { Layer } from '#animation/document';
import { translate } from '#platform';
import { EffectKeyTrack } from '../effects/workspace/EffectKeyTrack';
import { KeyTrack } from '../keys/KeyTrack';
import type { TimeAxis } from '../panel/TimeAxis';
import { useHeldAt, useOwner, useTimeline } from '../panel/useTimeline';
import { useTimeInView } from '../ruler/useTimeInView';
import { EyeButton } from './EyeButton';
import { LayerBar } from './LayerBar';
import styles from './SingleRow.module.css';
import { Strip } from './Strip';
import { SummaryMarks } from './SummaryMarks';
import { useLayerPress } from './useLayerPress';

/** The layer whose property or effect is edited, with the keys of that. */
export function SingleRow({ layer, axis }: { layer: Layer; axis: TimeAxis }) {
  const { modes } = useTimeline();
  const { project, selectedKeys, layerSelection, readOnly } = useOwner();
  const isPropertyMode = useTimeline((state) => state.mode === 'property');
  const isEffectPicked = useTimeline((state) => state.effect !== null);
  const property = useTimeline((state) => state.activeProperties[layer.id] ?? 'x');
  const { from, to } = useTimeInView(axis);
  const isChosen = !!layerSelection?.includes(layer.id);
  const press = useLayerPress(layer.id, modes.showLayerTools);
  const { pixelsPerSecond } = axis;
  const length = pixelsPerSecond * project.duration;
  const track = { layer, from, to, pixelsPerSecond };

  return (
    <div className={styles.row}>
      <div className={styles.labels} data-labels>
        <EyeButton layer={layer} isChoosing={!!layerSelection} isChosen={isChosen} readOnly={readOnly} />
      </div>
      <Strip length={length} className={styles.strip}>
        <LayerBar
          layer={layer}
          pixelsPerSecond={pixelsPerSecond}
          isSelected={false}
          data-track
          className={styles.bar}
          aria-label={translate(layerSelection ? 'Выбрать слой {v0}' : 'Открыть слой {v0}', { v0: layer.name })}
          aria-description={translate('Удерживайте для выбора нескольких слоёв')}
          {...(layerSelection && { 'aria-pressed': isChosen })}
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
          <KeyTrack
            {...track}
            property={property}
            isActive
            selectedKeys={selectedKeys.filter((key) => key.layerId === layer.id && key.property === property)}
            isManySelected={selectedKeys.length > 1}
            readOnly={readOnly}
            reach={22}
          />
        ) : isEffectPicked ? (
          <EffectKeyTrack pixelsPerSecond={pixelsPerSecond} from={from} to={to} />
        ) : (
          <SummaryMarks {...track} />
        )}
      </Strip>
    </div>
  );
}
