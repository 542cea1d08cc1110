/*
 * Draws the row of buttons that copy, paste, duplicate and delete a key, toggle the property's
 * animation and open its curve. Except for the curve button, which sets a flag in the panel's
 * store, a click goes to an optional handler of the timeline's owner. A button whose handler is
 * missing is disabled, so the same row serves owners that support only some of the actions.
 */
import { ClipboardIcon } from '@phosphor-icons/react/dist/csr/Clipboard';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { TimerIcon } from '@phosphor-icons/react/dist/csr/Timer';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import type { AnimatableProperty } from '#animation/document';
import { translate } from '#platform';
import { Button, classNames, remembered, removeWithFocus, spokenName } from '#platform/ui';
import { CurveGlyph } from '../curves/CurveGlyph';
import { useOwner, useTimeline } from '../panel/useTimeline';
import styles from './KeyEditor.module.css';

/**
 * Plain values instead of the layer object: they stay equal when an edit replaces the layer by a
 * new object.
 */
interface KeyEditorActionsProps {
  layerId: string;
  /**
   * Together with the layer this is enough for pasting and for toggling the animation; the other
   * key actions need the key's id, too.
   */
  property: AnimatableProperty;
  /** The key that is edited, if there is one. */
  keyId: string | undefined;
  /**
   * Whether the track has at least one key. The animation button depends on this and not on
   * `keyId`, so it also works while the playhead stands between keys.
   */
  isAnimated: boolean;
  /**
   * Turns off pasting, duplicating, deleting and the animation button. Copying and opening the
   * curve change no key, so they stay available on a locked layer.
   */
  isLocked: boolean;
}

/** What can be done with a key as a whole, and with the animation that it belongs to. */
export const KeyEditorActions = remembered(function KeyEditorActions({
  layerId,
  property,
  keyId,
  isAnimated,
  isLocked,
}: KeyEditorActionsProps) {
  const { store } = useTimeline();
  // Pasting asks for `canPasteKey` besides its handler, and needs no key here, because it is told
  // only the layer and the property. The curve button never calls `onGraphTrackChange`; it checks
  // for it because the graph sends its changes there.
  const owner = useOwner((input) => ({
    canPasteKey: input.canPasteKey,
    onCopyKey: input.onCopyKey,
    onPasteKey: input.onPasteKey,
    onDuplicateKeys: input.onDuplicateKeys,
    onDeleteKeys: input.onDeleteKeys,
    onToggleAnimation: input.onToggleAnimation,
    onGraphTrackChange: input.onGraphTrackChange,
  }));
  // Undefined without a key, which disables copying, duplicating and deleting. Duplicating and
  // deleting take lists of such references, so each one names its layer and property besides the
  // id.
  const ref = keyId === undefined ? undefined : { layerId, property, id: keyId };
  return (
    <fieldset className={classNames(styles.row, styles.actions)} aria-label={translate('Действия с ключом')}>
      <Button
        kind="quiet"
        icon={<CopyIcon />}
        aria-label={spokenName(translate('Копия'), translate('Копировать ключ'))}
        disabled={!ref || !owner.onCopyKey}
        onClick={() => ref && owner.onCopyKey?.(ref, true)}
      >
        {translate('Копия')}
      </Button>
      <Button
        kind="quiet"
        icon={<ClipboardIcon />}
        aria-label={translate('Вставить ключ')}
        data-tooltip={translate('Вставить в текущем кадре')}
        disabled={!owner.canPasteKey || isLocked || !owner.onPasteKey}
        onClick={() => owner.onPasteKey?.(layerId, property)}
      >
        {translate('Вставить')}
      </Button>
      <Button
        kind="quiet"
        icon={<CopySimpleIcon />}
        aria-label={spokenName(translate('Дубликат'), translate('Дублировать ключ'))}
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
        onClick={({ currentTarget }) =>
          // What stands beside it would take the other keys, too.
          ref && removeWithFocus(currentTarget.closest('fieldset') ?? currentTarget, () => owner.onDeleteKeys?.([ref]))
        }
      >
        {translate('Удалить')}
      </Button>
      <Button
        kind="quiet"
        icon={<TimerIcon />}
        aria-label={spokenName(translate('Анимация'), translate('Выключить анимацию'))}
        data-tooltip={translate('Выключить анимацию')}
        disabled={!isAnimated || isLocked || !owner.onToggleAnimation}
        onClick={() => owner.onToggleAnimation?.(layerId, property)}
      >
        {translate('Анимация')}
      </Button>
      <Button
        kind="quiet"
        icon={<CurveGlyph path="M5 17C16 17 14 3 25 3" />}
        aria-label={spokenName(translate('Кривая'), translate('Редактировать кривую'))}
        disabled={!owner.onGraphTrackChange}
        onClick={() => store.setState({ isCurveOpen: true })}
      >
        {translate('Кривая')}
      </Button>
    </fieldset>
  );
});
