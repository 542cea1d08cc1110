/*
 * Offers copy, paste, remove and curve buttons for one key of the picked parameter. A copy is held
 * in the component's state and also reported to the timeline's owner. Paste and remove go through
 * `effectKeys` and are disabled while the layer is locked, whereas copying only needs a target.
 * The held copy is lost when the component unmounts, as happens in `EffectKeyEditor` when a colour
 * parameter is picked.
 */
import { ClipboardIcon } from '@phosphor-icons/react/dist/csr/Clipboard';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { useState } from 'react';
import type { Keyframe } from '#animation/document';
import { translate } from '#platform';
import { Button, spokenName } from '#platform/ui';
import { CurveGlyph } from '../../curves/CurveGlyph';
import { useTimeline } from '../../panel/useTimeline';
import styles from '../../properties/KeyEditor.module.css';
import type { PickedParameter } from './createEffectKeys';

interface EffectKeyActionsProps {
  picked: PickedParameter;
  target: Keyframe | undefined;
  /**
   * Left out when the curve cannot be edited; the button is then disabled.
   */
  onCurve?(): void;
}

export function EffectKeyActions({ picked, target, onCurve }: EffectKeyActionsProps) {
  const { core, effectKeys } = useTimeline();
  const { layer, effect, parameter } = picked;
  const { isLocked } = effectKeys.edited(layer);
  // Holds the key itself and not its id, so pasting does not have to find it in the track again.
  const [copied, setCopied] = useState<{ parameter: string; key: Keyframe }>();
  // A copy can be pasted only into a parameter with the same key. Effect and layer are not
  // compared, so a copied "radius" also fits the "radius" of another effect, and it becomes
  // available again when somebody returns from a parameter with another key.
  const pasted = copied?.parameter === parameter.key ? copied.key : undefined;

  function copy(key: Keyframe): void {
    setCopied({ parameter: parameter.key, key });
    // What is copied last is what Ctrl+V means.
    core.input.onCopyKey?.({ layerId: layer.id, effectId: effect.id, parameter: parameter.key, id: key.id }, true);
  }

  return (
    <fieldset className={styles.row} aria-label={translate('Действия с ключом эффекта')}>
      <Button
        kind="quiet"
        icon={<CopyIcon />}
        aria-label={spokenName(translate('Копия'), translate('Копировать ключ эффекта'))}
        disabled={!target}
        onClick={() => target && copy(target)}
      >
        {translate('Копия')}
      </Button>
      <Button
        kind="quiet"
        icon={<ClipboardIcon />}
        aria-label={translate('Вставить ключ эффекта')}
        disabled={!pasted || isLocked}
        onClick={() => pasted && effectKeys.paste(pasted)}
      >
        {translate('Вставить')}
      </Button>
      <Button
        kind="quiet"
        icon={<TrashIcon />}
        aria-label={translate('Удалить выбранный ключ эффекта')}
        disabled={!target || isLocked}
        onClick={() => target && effectKeys.remove(target)}
      >
        {translate('Удалить')}
      </Button>
      <Button
        kind="quiet"
        icon={<CurveGlyph path="M5 17C16 17 14 3 25 3" />}
        aria-label={translate('Кривая эффекта')}
        disabled={!onCurve}
        onClick={onCurve}
      >
        {translate('Кривая')}
      </Button>
    </fieldset>
  );
}
