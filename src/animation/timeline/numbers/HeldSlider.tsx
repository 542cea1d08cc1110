import { type ComponentProps, useEffect, useRef } from 'react';
import { JellySlider } from './JellySlider';

/** One step of an edit: "update" shows a value, then "commit" keeps the last one or "cancel" puts back what was there before. A press that moves nothing has no steps. */
type SliderEdit = (phase: 'update' | 'commit' | 'cancel', value: number) => void;

interface HeldSliderProps extends Omit<ComponentProps<typeof JellySlider>, 'onChange'> {
  value: number;
  /** Opens an edit when the slider is taken into the hand or moved by a key. Its steps go to the result. */
  onEdit(): SliderEdit;
}

/**
 * A slider whose value is tried out while it is held. Only one is held in the whole program, and whatever interrupts the hand takes
 * the value back; what the pointer does after that no longer counts.
 */
export function HeldSlider({ value, onEdit, ...slider }: HeldSliderProps) {
  const hold = useRef<Hold>(null);
  const lastPointer = useRef<number>(null);
  const isRefused = useRef(false);

  function end(phase: 'commit' | 'cancel') {
    const ended = hold.current;
    if (!ended) return;
    hold.current = null;
    isAnyHeld = false;
    isRefused.current = phase === 'cancel';
    ended.listening.abort();
    if (ended.value !== undefined) ended.edit(phase, ended.value);
  }
  const endLast = useRef(end);
  useEffect(() => () => endLast.current('cancel'), []);

  function take(pointerId: number) {
    const listening = new AbortController();
    const { signal } = listening;
    isAnyHeld = true;
    isRefused.current = false;
    hold.current = { pointerId, listening, edit: onEdit() };

    const cancel = () => end('cancel');
    const isMine = (event: PointerEvent) => event.pointerId === pointerId;
    addEventListener('pointerup', (event) => isMine(event) && end('commit'), { signal });
    addEventListener('pointercancel', (event) => isMine(event) && cancel(), { signal });
    // The browser's menu keeps the end of the press to itself.
    addEventListener('pointermove', (event) => isMine(event) && !event.buttons && cancel(), { signal });
    addEventListener(
      'pointerdown',
      ({ target }) => target instanceof Element && !target.closest('[data-held-slider]') && cancel(),
      { signal, capture: true },
    );
    addEventListener(
      'keydown',
      (event) => {
        if (event.key !== 'Escape') return;
        event.preventDefault();
        event.stopPropagation();
        cancel();
      },
      { signal, capture: true },
    );
    // Captured, so that the value is back before the owner saves. Then the blur of every element passes here too.
    const interrupt = ({ target }: Event) => target === window && cancel();
    for (const interruption of interruptions) addEventListener(interruption, interrupt, { signal, capture: true });
    document.addEventListener('visibilitychange', () => document.hidden && cancel(), { signal });
  }

  return (
    <JellySlider
      {...slider}
      data-held-slider
      value={value}
      onPointerDown={(event) => {
        lastPointer.current = event.pointerId;
        if (event.button !== 0) return;
        if (event.isPrimary && !isAnyHeld) take(event.pointerId);
        else {
          event.preventDefault();
          isRefused.current = !hold.current;
        }
      }}
      onPointerMove={({ pointerId }) => {
        lastPointer.current = pointerId;
      }}
      onChange={({ target }) => {
        const next = Number(target.value);
        const held = hold.current;
        if (held) {
          if (lastPointer.current !== held.pointerId) return;
          held.value = next;
          held.edit('update', next);
        } else if (!isAnyHeld && !isRefused.current) onEdit()('commit', next);
      }}
      onKeyDown={(event) => {
        // Tab goes on, and a drag can be undone while the slider still has the focus; other keys are for the slider alone.
        if (event.key === 'Tab' || event.ctrlKey || event.metaKey) return;
        event.stopPropagation();
        if (isAnyHeld && !hold.current) event.preventDefault();
        else if (!hold.current) isRefused.current = false;
      }}
    />
  );
}

interface Hold {
  pointerId: number;
  listening: AbortController;
  edit: SliderEdit;
  /** The last one that was shown; none as long as the slider was only pressed. */
  value?: number;
}

let isAnyHeld = false;

const interruptions = [
  'blur',
  'brindlarc-chrome-action',
  'brindlarc-editor-gesture-cancel',
  'brindlarc-flush-request',
  'brindlarc-native-control-activate',
];
