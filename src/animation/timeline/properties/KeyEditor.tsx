import { ClipboardIcon } from '@phosphor-icons/react/dist/csr/Clipboard';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { TimerIcon } from '@phosphor-icons/react/dist/csr/Timer';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { propertyLabel, translate } from '#platform';
import { Button, classNames } from '#platform/ui';
import { CurveGlyph } from '../curves/CurveGlyph';
import { KeyNavigator } from '../keys/KeyNavigator';
import { keyNear } from '../keys/keyNear';
import { useAtTime, useOwner, useTimeline } from '../panel/useTimeline';
import type { EditedProperty } from './EditedProperty';
import styles from './KeyEditor.module.css';
import { KeyPosition } from './KeyPosition';
import { PropertySelect } from './PropertySelect';
import { PropertyValueField } from './PropertyValueField';

/** The selected key of a property, or the one at the playhead: its value, its time, and copies of it. */
export function KeyEditor({ layer, property, isLocked }: EditedProperty) {
  const { core, store, keyDrag } = useTimeline();
  const { project, selectedKeys, canPasteKey, onGraphTrackChange, ...owner } = useOwner();
  const track = layer.tracks[property];
  const selected = selectedKeys.findLast((key) => key.layerId === layer.id && key.property === property)?.id;
  const keyId = useAtTime((time) => selected ?? keyNear(track, time, project.fps)?.id);
  const key = track?.find(({ id }) => id === keyId);
  const ref = key && { layerId: layer.id, property, id: key.id };

  return (
    <section className={styles.editor} aria-label={translate('Параметры активного свойства')}>
      <div className={styles.row}>
        <PropertySelect layer={layer} property={property} className={styles.wide} />
        <PropertyValueField
          layer={layer}
          property={property}
          disabled={isLocked}
          className={styles.wide}
          onStart={() => core.input.onTime(core.input.time.now())}
        />
        <fieldset
          className={styles.group}
          aria-label={`${translate('Ключи')}: ${layer.name}, ${propertyLabel(property)}`}
        >
          <KeyNavigator layer={layer} property={property} disabled={isLocked} />
        </fieldset>
      </div>
      <KeyPosition
        key={keyId}
        time={key?.time}
        hasKeys={!!track?.length}
        isLocked={isLocked}
        onMove={(time) => ref && keyDrag.moveTo(ref, key, time)}
      />
      <fieldset className={classNames(styles.row, styles.actions)} aria-label={translate('Действия с ключом')}>
        <Button
          kind="quiet"
          icon={<CopyIcon />}
          aria-label={translate('Копировать ключ')}
          disabled={!ref || !owner.onCopyKey}
          onClick={() => ref && owner.onCopyKey?.(ref)}
        >
          {translate('Копия')}
        </Button>
        <Button
          kind="quiet"
          icon={<ClipboardIcon />}
          aria-label={translate('Вставить ключ')}
          data-tooltip={translate('Вставить в текущем кадре')}
          disabled={!canPasteKey || isLocked || !owner.onPasteKey}
          onClick={() => owner.onPasteKey?.(layer.id, property)}
        >
          {translate('Вставить')}
        </Button>
        <Button
          kind="quiet"
          icon={<CopySimpleIcon />}
          aria-label={translate('Дублировать ключ')}
          disabled={!ref || isLocked || !owner.onDuplicateKeys}
          onClick={() => ref && owner.onDuplicateKeys?.([ref])}
        >
          {translate('Дубликат')}
        </Button>
        <Button
          kind="quiet"
          icon={<TrashIcon />}
          aria-label={translate('Удалить выбранный ключ')}
          disabled={!ref || isLocked || !owner.onDeleteKeys}
          onClick={() => ref && owner.onDeleteKeys?.([ref])}
        >
          {translate('Удалить')}
        </Button>
        <Button
          kind="quiet"
          icon={<TimerIcon />}
          aria-label={translate('Выключить анимацию')}
          data-tooltip={translate('Выключить анимацию')}
          disabled={!track?.length || isLocked || !owner.onToggleAnimation}
          onClick={() => owner.onToggleAnimation?.(layer.id, property)}
        >
          {translate('Анимация')}
        </Button>
        <Button
          kind="quiet"
          icon={<CurveGlyph path="M5 17C16 17 14 3 25 3" />}
          aria-label={translate('Редактировать кривую')}
          disabled={!onGraphTrackChange}
          onClick={() => store.setState({ isCurveOpen: true })}
        >
          {translate('Кривая')}
        </Button>
      </fieldset>
      <p className={styles.hint}>
        {translate(layer.locked ? 'Слой заблокирован' : 'Перетащите ромб, чтобы переместить ключ.')}
      </p>
    </section>
  );
}
