/*
 * Edits one property of one layer. The key to work on is found first, from the selection or from
 * the playhead, and its time and id then go to the position fields and the action buttons, so both
 * act on the same key. Without a key they receive undefined and show their disabled state, while
 * the value field keeps working from the track or the resting value.
 */
import { translate } from '#platform';
import { KeyNavigator } from '../keys/KeyNavigator';
import { keyNear } from '../keys/keyNear';
import { useAtTime, useOwner, useTimeline } from '../panel/useTimeline';
import type { EditedProperty } from './EditedProperty';
import styles from './KeyEditor.module.css';
import { KeyEditorActions } from './KeyEditorActions';
import { KeyPosition } from './KeyPosition';
import { PropertySelect } from './PropertySelect';
import { PropertyValueField } from './PropertyValueField';
import { propertyLabel } from './propertyLabels';
import { shownPropertyOf } from './ShownProperty';

/** The selected key of a property, or the one at the playhead: its value, its time, and copies of it. */
export function KeyEditor({ layer, property, isLocked }: EditedProperty) {
  const { core, keyDrag } = useTimeline();
  const { fps, selectedKeys } = useOwner(({ project, selectedKeys }) => ({ fps: project.fps, selectedKeys }));
  const shown = shownPropertyOf(layer, property);
  const { track } = shown;
  // Of several selected keys of this property, the one latest in the selection is edited. Keys of
  // other layers and properties are passed over, even when they were selected after it.
  const selected = selectedKeys.findLast((key) => key.layerId === layer.id && key.property === property)?.id;
  // A selected key wins over the playhead, wherever that stands. Only without one does the key
  // near the current time count.
  const keyId = useAtTime((time) => selected ?? keyNear(track, time, fps)?.id);
  // An id that is no longer in the track finds nothing, so a deleted key that is still selected
  // leaves no reference behind.
  const key = track?.find(({ id }) => id === keyId);
  const ref = key && { layerId: layer.id, property, id: key.id };

  return (
    <section className={styles.editor} aria-label={translate('Параметры активного свойства')}>
      <div className={styles.row}>
        <PropertySelect
          layerId={layer.id}
          isComposition={!!layer.compositionId}
          property={property}
          isGrouped
          className={styles.wide}
        />
        <PropertyValueField
          shown={shown}
          disabled={isLocked}
          className={styles.wide}
          onStart={() => core.input.onTime(core.input.time.now())}
        />
        <fieldset
          className={styles.group}
          aria-label={`${translate('Ключи')}: ${layer.name}, ${propertyLabel(property)}`}
        >
          <KeyNavigator shown={shown} disabled={isLocked} />
        </fieldset>
      </div>
      <KeyPosition
        key={keyId}
        time={key?.time}
        hasKeys={!!track?.length}
        isLocked={isLocked}
        onMove={(time) => ref && keyDrag.moveTo(ref, key, time)}
      />
      <KeyEditorActions
        layerId={layer.id}
        property={property}
        keyId={key?.id}
        isAnimated={!!track?.length}
        isLocked={isLocked}
      />
      <p className={styles.hint}>
        {translate(layer.locked ? 'Слой заблокирован' : 'Перетащите ромб, чтобы переместить ключ.')}
      </p>
    </section>
  );
}
