import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { type ReactNode, useId } from 'react';
import styles from './HoldToConfirmButton.module.css';
import { Spinner } from './Spinner';
import { type HoldOptions, useHoldToConfirm } from './useHoldToConfirm';

interface HoldToConfirmButtonProps extends HoldOptions {
  label: string;
  /** While the action runs. */
  pendingLabel: string;
  successLabel: string;
  /** After a failure. */
  retryLabel: string;
  /** Stands below the button while it is held; `hint` at all other times. */
  cancelLabel: string;
  hint: string;
  icon?: ReactNode;
}

/** A button for what can't be taken back: it has to be held for a moment, and fills up meanwhile. */
export function HoldToConfirmButton({
  label,
  pendingLabel,
  successLabel,
  retryLabel,
  cancelLabel,
  hint,
  icon,
  ...options
}: HoldToConfirmButtonProps) {
  const hintId = useId();
  const { wrapper, button, state, isMotionReduced, handlers } = useHoldToConfirm(options);
  const isPending = state === 'pending';
  const isDone = state === 'success';
  const text = { idle: label, holding: label, pending: pendingLabel, success: successLabel, error: retryLabel }[state];
  const face = (
    <>
      {isPending ? <Spinner /> : icon}
      {text}
    </>
  );
  return (
    <div ref={wrapper} className={styles.wrapper} data-state={state} data-reduced-motion={isMotionReduced}>
      <button
        ref={button}
        type="button"
        className={styles.button}
        disabled={options.disabled}
        // It keeps the focus, and a press does nothing.
        aria-disabled={isPending || isDone}
        aria-busy={isPending}
        aria-describedby={hintId}
        {...handlers}
      >
        {isDone ? (
          <CheckIcon size={24} weight="bold" aria-hidden={false} aria-label={text} />
        ) : (
          <>
            <span className={styles.face}>{face}</span>
            <span className={styles.filled} aria-hidden="true">
              {face}
            </span>
          </>
        )}
      </button>
      <p id={hintId} className={styles.hint}>
        {state === 'holding' ? cancelLabel : hint}
      </p>
      <span aria-live="polite" className={styles.unseen}>
        {(isPending || isDone) && text}
      </span>
    </div>
  );
}
