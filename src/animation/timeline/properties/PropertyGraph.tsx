import { propertyLabel, propertyRanges } from '#platform';
import { KeyframeGraphEditor } from '../graph/KeyframeGraphEditor';
import { useCurrentTime } from '../panel/useCurrentTime';
import { useOwner, useTimeline } from '../panel/useTimeline';
import type { EditedProperty } from './EditedProperty';
import styles from './PropertyGraph.module.css';
import { propertyScale, propertyUnit } from './propertyUnits';

/** The value graph of a property. */
export function PropertyGraph({ layer, property, isLocked }: EditedProperty) {
  const { store } = useTimeline();
  const { project, selectedKeys, onGraphTrackChange, onSelectKeys, onTime } = useOwner();
  const key = selectedKeys.at(-1);
  const [min, max] = propertyRanges[property];
  const scale = propertyScale(property);
  return (
    <div className={styles.room}>
      <KeyframeGraphEditor
        track={layer.tracks[property] ?? []}
        duration={project.duration}
        fps={project.fps}
        time={useCurrentTime()}
        fallback={layer[property]}
        selectedId={key?.layerId === layer.id && key.property === property ? key.id : null}
        label={propertyLabel(property)}
        bounds={{ min, max, step: scale === 1 ? 0.1 : 0.01 }}
        scale={scale}
        unit={propertyUnit(property)}
        disabled={isLocked}
        onSelect={(id) => onSelectKeys(id === null ? [] : [{ layerId: layer.id, property, id }])}
        onTime={onTime}
        onChange={(...step) => onGraphTrackChange?.(layer.id, property, ...step)}
        onClose={() => store.setState({ mode: 'layer', isCurveOpen: false })}
      />
    </div>
  );
}
