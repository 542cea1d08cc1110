/*
 * Turns a press into a hold that has to last 1200 ms, and shows it through one spring whose values
 * go straight to the button's style. The handlers begin, release or cancel a hold, while a frame
 * loop fills the progress and confirms by itself at the end. The state goes from idle through
 * holding and pending to success or error, and a new press is taken from idle or error. Whether a
 * hold still runs is decided by the ref `hold`, which changes at once, while the state waits for
 * the next drawing.
 */
import {
  type KeyboardEvent,
  type PointerEvent,
  type SyntheticEvent,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { clamp, hidesKeyups } from '#basics';
import { useReducedMotion } from '../springs/reducedMotion';
import { useSpring } from '../springs/useSpring';

export interface HoldOptions {
  disabled?: boolean;
  /** When it's given, its owner says when the action is done, and the button stays that way. */
  confirmed?: boolean;
  onConfirm(): Promise<unknown>;
}

export type HoldState = 'idle' | 'holding' | 'pending' | 'success' | 'error';

const holdDurationMs = 1200;

/** Runs an action after a button was held long enough, by pointer or key, and moves the button meanwhile. */
export function useHoldToConfirm({ disabled = false, confirmed, onConfirm }: HoldOptions) {
  const wrapper = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  // Each way out of a hold empties this first, so a second event about the same end finds nothing
  // to do. `pointerId` is absent when a key holds the button.
  const hold = useRef<{ startedAt: number; pointerId?: number }>(undefined);
  const [state, setState] = useState<HoldState>('idle');
  const isMotionReduced = useReducedMotion();

  const animator = useSpring({ width: widest, scale: 1, shake: 0, progress: 0 }, (values) => {
    if (!button.current) return;
    const { style } = button.current;
    style.width = `${values.width}px`;
    style.transform = `translateX(${values.shake}px) scale(${values.scale})`;
    style.setProperty('--progress', String(clamp(values.progress, 0, 1)));
  });

  function begin(pointerId?: number): boolean {
    if (disabled || hold.current || (state !== 'idle' && state !== 'error')) return false;
    hold.current = { startedAt: performance.now(), ...(pointerId !== undefined && { pointerId }) };
    animator.jump({ progress: 0 });
    if (!isMotionReduced) animator.to({ scale: 0.96 }, pressing);
    setState('holding');
    return true;
  }

  function release() {
    if (!hold.current) return;
    // The clock decides, not the drawn progress: a release after 1199 ms cancels, one after 1200
    // ms confirms even if the frame that would have done so hasn't come yet.
    if (performance.now() - hold.current.startedAt >= holdDurationMs) confirm();
    else cancel();
  }

  /** Shakes the button, the more the further the hold had come. */
  function cancel() {
    if (!hold.current) return;
    hold.current = undefined;
    setState('idle');
    // A hold of 120 ms has come to about 0.1, which gives 2 * 0.1 + 0.3 = 0.5; from 0.35 on the
    // shake has its full strength.
    springBack(Math.min(1, 2 * animator.get('progress') + 0.3));
  }

  async function confirm() {
    if (!hold.current) return;
    // Emptied before the wait, so that the frame loop and a release can't both run the action for
    // one hold.
    hold.current = undefined;
    setState('pending');
    animator.jump({ progress: 1 });
    animator.to({ scale: 1 }, pressing);
    try {
      await onConfirm();
    } catch {
      // The caller says what went wrong.
      setState('error');
      animator.jump({ progress: 0 });
      springBack(1);
      return;
    }
    succeed();
  }

  function springBack(strength: number) {
    animator.to({ progress: 0, scale: 1, shake: 0 }, { progress: [260, 14], scale: pressing, shake: shaking });
    animator.kick({ shake: 260 * strength });
  }

  function succeed() {
    // The owner may report success in the middle of a hold, which must not confirm afterwards.
    hold.current = undefined;
    setState('success');
    animator.jump({ progress: 1 });
    animator.to({ width: 56, scale: 1 }, { width: [320, 20], scale: pressing });
    animator.kick({ scale: 2.5 });
  }

  function reset() {
    setState('idle');
    animator.jump({ progress: 0 });
    animator.to(
      { width: fullWidth(wrapper.current), scale: 1, shake: 0 },
      { width: [256, 20], scale: pressing, shake: shaking },
    );
  }

  // The effects below don't run anew with each drawing; through this they reach the state and
  // functions of the latest one.
  const latest = useRef({ state, cancel, confirm });
  latest.current = { state, cancel, confirm };

  useLayoutEffect(() => {
    // After success the button is narrow, and a resize would otherwise throw it back to its full
    // width.
    const measure = () => latest.current.state !== 'success' && animator.jump({ width: fullWidth(wrapper.current) });
    measure();
    const observer = new ResizeObserver(measure);
    if (wrapper.current) observer.observe(wrapper.current);
    return () => observer.disconnect();
  }, [animator]);

  useEffect(() => {
    if (state !== 'holding') return;
    let frame = requestAnimationFrame(fill);
    function fill() {
      const progress = Math.min(1, (performance.now() - (hold.current?.startedAt ?? 0)) / holdDurationMs);
      animator.jump({ progress });
      if (progress === 1) latest.current.confirm();
      else frame = requestAnimationFrame(fill);
    }
    // Once the window is left, the release may not be reported here, and the loop would confirm
    // with nobody holding.
    const onLeave = () => latest.current.cancel();
    addEventListener('blur', onLeave);
    document.addEventListener('visibilitychange', onLeave);
    return () => {
      cancelAnimationFrame(frame);
      removeEventListener('blur', onLeave);
      document.removeEventListener('visibilitychange', onLeave);
    };
  }, [state, animator]);

  useEffect(() => {
    if (disabled) latest.current.cancel();
  }, [disabled]);

  useEffect(() => {
    if (isMotionReduced) animator.jump({ scale: 1, shake: 0 });
  }, [isMotionReduced, animator]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the owner's word changes anything here
  useEffect(() => {
    // True shows success from whichever state; false takes back only a success; undefined leaves
    // that to the timer below.
    if (confirmed) succeed();
    else if (confirmed === false && state === 'success') reset();
  }, [confirmed]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `reset` is the same in every drawing
  useEffect(() => {
    if (state !== 'success' || confirmed !== undefined) return;
    const timer = setTimeout(reset, 1700);
    return () => clearTimeout(timer);
  }, [state, confirmed]);

  const handlers = {
    onPointerDown(event: PointerEvent<HTMLButtonElement>) {
      if (!event.isPrimary || event.button !== 0 || !begin(event.pointerId)) return;
      event.preventDefault();
      event.currentTarget.focus({ preventScroll: true, focusVisible: false });
      try {
        event.currentTarget.setPointerCapture(event.pointerId);
      } catch {
        // Without the capture nobody would tell when the pointer is let go.
        cancel();
      }
    },
    // Letting go also ends the capture, but `release` has emptied the hold by then, so
    // `onLostPointerCapture` cancels nothing. Another finger has another id and doesn't end the
    // hold.
    onPointerUp: (event: PointerEvent) => isHeldBy(event.pointerId) && release(),
    onPointerCancel: (event: PointerEvent) => isHeldBy(event.pointerId) && cancel(),
    onLostPointerCapture: (event: PointerEvent) => isHeldBy(event.pointerId) && cancel(),
    onKeyDown(event: KeyboardEvent) {
      // The key that holds it could be let go without a word.
      if (hidesKeyups(event) && isHeldBy(undefined)) cancel();
      if (!isPressKey(event)) return;
      event.preventDefault();
      // A key that stays down repeats, and would start a new hold right after one was cancelled.
      if (!event.repeat) begin();
    },
    onKeyUp: (event: KeyboardEvent) => isPressKey(event) && isHeldBy(undefined) && release(),
    onBlur: cancel,
    // A plain click never confirms, nor does a long touch open a menu.
    onClick: (event: SyntheticEvent) => event.preventDefault(),
    onContextMenu: (event: SyntheticEvent) => event.preventDefault(),
  };

  /** By a pointer, or by a key when there is no pointer. */
  function isHeldBy(pointerId: number | undefined): boolean {
    return hold.current !== undefined && hold.current.pointerId === pointerId;
  }

  return { wrapper, button, state, isMotionReduced, handlers };
}

const widest = 320;

const pressing = [520, 20] as const;

const shaking = [700, 9] as const;

/**
 * A wrapper of 280 px gives 280, one of 500 px gives 320; without a wrapper, or with a width of 0,
 * it is 320 too.
 */
function fullWidth(wrapper: HTMLElement | null): number {
  return Math.min(widest, wrapper?.clientWidth || widest);
}

function isPressKey({ key }: KeyboardEvent): boolean {
  return key === ' ' || key === 'Enter';
}
