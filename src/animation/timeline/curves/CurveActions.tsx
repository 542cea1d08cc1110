/*
 * Draws the row of buttons that act on a curve as a whole: letting it overshoot, copying, pasting,
 * and giving it to all segments. The curve itself belongs to the parent, so each change leaves
 * through a callback and comes back as a prop. Only the copy feedback and the status text are kept
 * here, while the copied curve comes from the clipboard module that other editors use too.
 */
import { ArrowsVerticalIcon } from '@phosphor-icons/react/dist/csr/ArrowsVertical';
import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { ChecksIcon } from '@phosphor-icons/react/dist/csr/Checks';
import { ClipboardIcon } from '@phosphor-icons/react/dist/csr/Clipboard';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { type ReactNode, useEffect, useState } from 'react';
import { clamp } from '#basics';
import { translate } from '#platform';
import styles from './CurveActions.module.css';
import { copyCurve, useCopiedCurve } from './curveClipboard';
import { curveControlPoints, type EasingCurve, isOvershootCurve } from './EasingCurve';
import { PlotTool, PlotTools } from './PlotLayout';

interface CurveActionsProps {
  curve: EasingCurve;
  mayOvershoot: boolean;
  isDisabled: boolean;
  onOvershoot(mayOvershoot: boolean): void;
  onApply(curve: EasingCurve): void;
  /**
   * Without it the button for all segments stays disabled.
   */
  onApplyAll?(curve: EasingCurve): void;
  children: ReactNode;
}

/** What can be done with a whole curve. */
export function CurveActions({
  curve,
  mayOvershoot,
  isDisabled,
  onOvershoot,
  onApply,
  onApplyAll,
  children,
}: CurveActionsProps) {
  const copied = useCopiedCurve();
  const [hasJustCopied, setHasJustCopied] = useState(false);
  /** A source text for people who don't see what happened. */
  const [status, setStatus] = useState('');

  // Shows the check mark for 1.6 seconds. Copying again within that time doesn't prolong it, since
  // the state is already true and the effect doesn't run anew. The cleanup stops the timer when
  // the buttons go away.
  useEffect(() => {
    if (!hasJustCopied) return;
    const timer = setTimeout(() => setHasJustCopied(false), 1600);
    return () => clearTimeout(timer);
  }, [hasJustCopied]);

  function toggleOvershoot() {
    onOvershoot(!mayOvershoot);
    // Allowing overshoot changes no curve. Forbidding it does so only if the curve has a control
    // point outside 0 to 1.
    if (!mayOvershoot || !isOvershootCurve(curve)) return;
    const [x1, y1, x2, y2] = curveControlPoints(curve);
    // Only the heights are held to the range; the times stay. [0.34, 1.56, 0.64, 1] becomes [0.34,
    // 1, 0.64, 1]. The result has its own bezier, which takes precedence over the named easing.
    onApply({ easing: 'linear', bezier: [x1, clamp(y1, 0, 1), x2, clamp(y2, 0, 1)] });
  }

  return (
    <PlotTools>
      <PlotTool
        label={translate('Выход')}
        name={translate('Разрешить выход за значения ключей')}
        tooltip={translate('Выход за значения ключей (overshoot)')}
        icon={<ArrowsVerticalIcon size={16} />}
        aria-pressed={mayOvershoot}
        disabled={isDisabled || curve.easing === 'hold'}
        onClick={toggleOvershoot}
      />
      <PlotTool
        label={translate(hasJustCopied ? 'Готово' : 'Копия')}
        name={translate('Копировать кривую')}
        icon={hasJustCopied ? <CheckIcon size={16} /> : <CopyIcon size={16} />}
        disabled={isDisabled}
        onClick={() => {
          copyCurve(curve);
          setHasJustCopied(true);
          setStatus('Кривая скопирована');
        }}
      />
      <PlotTool
        label={translate('Вставить')}
        name={translate('Вставить кривую')}
        icon={<ClipboardIcon size={16} />}
        disabled={isDisabled || !copied}
        onClick={() => {
          // The check narrows the type; the button is disabled anyway while nothing has been
          // copied.
          if (copied) onApply(copied);
          setStatus('Кривая вставлена');
        }}
      />
      <PlotTool
        label={translate('Ко всем')}
        name={translate('Применить кривую ко всем сегментам свойства')}
        tooltip={translate('Применить ко всем сегментам текущего свойства')}
        icon={<ChecksIcon size={16} />}
        disabled={isDisabled || !onApplyAll}
        onClick={() => {
          onApplyAll?.(curve);
          setStatus('Кривая применена ко всем сегментам свойства');
        }}
      />
      {children}
      <output className={styles.status}>{translate(status)}</output>
    </PlotTools>
  );
}
