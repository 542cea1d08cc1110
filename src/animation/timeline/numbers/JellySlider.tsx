/*
 * Puts a native range input together with the elements that draw it, and leaves their movement to
 * one jelly object that writes styles directly. A value travels from the input's change event to
 * the owner's `value` or the component's own state, is turned into a share from 0 to 1, and
 * reaches the jelly in a layout effect. Pointer, focus and key handlers call the jelly without
 * going through React state, so a drag renders again only when the value changes. The owner's
 * handlers are wrapped rather than replaced.
 */
import { type ComponentProps, type SyntheticEvent, useId, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '#basics';
import { classNames, GooFilter, giveFocus, hasFocusRing, useReducedMotion } from '#platform/ui';
import { createJelly, type Jelly } from './createJelly';
import styles from './JellySlider.module.css';

interface JellySliderProps extends ComponentProps<'input'> {
  /** What the bubble shows; the value itself when absent. */
  formatValue?(value: number): string;
}

/**
 * A range input that shows as one drop of jelly. It takes whatever a native range input takes.
 * The owner's handlers run first; a press, a move or a key whose default they prevent doesn't move the drop.
 */
export function JellySlider({ formatValue = String, className, ...input }: JellySliderProps) {
  const { value, defaultValue, disabled = false } = input;
  const [min, max] = [Number(input.min ?? 0), Number(input.max ?? 100)];
  // Counts only while the owner passes no `value`; a controlled slider still writes it on change
  // but never shows it.
  const [ownValue, setOwnValue] = useState(Number(defaultValue ?? value ?? 0));
  const shown = clamp(Number(value ?? ownValue), min, max);
  // With 20 to 120 and a value of 45 this is 25 / 100 = 0.25. Equal limits would give 0 / 0, and
  // NaN would end up in the transforms.
  const share = max === min ? 0 : (shown - min) / (max - min);

  const slider = useRef<HTMLDivElement>(null);
  const fill = useRef<HTMLDivElement>(null);
  const thumb = useRef<HTMLDivElement>(null);
  const bubble = useRef<HTMLDivElement>(null);
  const text = useRef<HTMLSpanElement>(null);
  const jelly = useRef<Jelly>(null);
  // The value at a touch press, to go back to if the browser cancels the touch. It is null after a
  // press with a mouse or a pen, whose cancel then keeps the value.
  const valueBefore = useRef<number>(null);
  const gooId = useId();
  const isStill = useReducedMotion();

  // Must stand before the two effects below: effects run in order, so on the first pass they
  // already find the jelly. It is made once for the life of the component, and `end` takes down
  // its listeners, observer and springs.
  useLayoutEffect(() => {
    if (!slider.current || !fill.current || !thumb.current || !bubble.current || !text.current) return;
    const parts = { fill: fill.current, thumb: thumb.current, bubble: bubble.current, text: text.current };
    const created = createJelly(slider.current, parts);
    jelly.current = created;
    return () => created.end();
  }, []);
  useLayoutEffect(() => jelly.current?.show(share), [share]);
  // Disabling in the middle of a drag has to end it: the jelly forgets the pointer and the hover,
  // and the drop settles at the value.
  useLayoutEffect(() => {
    if (disabled) jelly.current?.disable();
  }, [disabled]);

  return (
    <div ref={slider} className={classNames(styles.slider, className)} data-disabled={disabled || undefined}>
      <div className={styles.rail} />
      <div ref={fill} className={styles.fill} />
      <div className={styles.goo} style={isStill ? {} : { filter: `url("#${gooId}")` }}>
        <div ref={thumb} className={styles.thumb} />
        <div ref={bubble} className={styles.bubble} />
      </div>
      <span ref={text} className={styles.text} aria-hidden="true">
        {formatValue(shown)}
      </span>
      <GooFilter id={gooId} blur={8} outside={[0.5, 1]} />
      <input
        {...input}
        type="range"
        className={styles.input}
        onChange={after(input.onChange, ({ target }) => setOwnValue(Number(target.value)))}
        onPointerDown={after(input.onPointerDown, (event) => {
          // The jelly knows one dragging pointer. A second finger would replace its id, and
          // lifting the first would then no longer end the drag.
          if (!event.isPrimary || event.button !== 0 || event.defaultPrevented) return;
          jelly.current?.press(event.pointerId);
          // Has to be read on the press, before the browser moves the value to where the finger
          // came down.
          valueBefore.current = event.pointerType === 'touch' ? event.currentTarget.valueAsNumber : null;
        })}
        onPointerMove={after(input.onPointerMove, (event) => {
          // Moves the drop only. The value comes separately through `onChange`, and the jelly
          // ignores a pointer that isn't the dragging one.
          if (!event.defaultPrevented) jelly.current?.follow(event.pointerId, event.clientX);
        })}
        onPointerUp={after(input.onPointerUp, ({ pointerId, currentTarget }) => {
          // Losing the capture calls `release` again after this; by then no pointer is dragging,
          // so the second call does nothing.
          jelly.current?.release(pointerId);
          // Browsers give it to the mouse alone.
          giveFocus(currentTarget);
        })}
        onPointerCancel={after(input.onPointerCancel, ({ pointerId, currentTarget }) => {
          jelly.current?.release(pointerId);
          putBack(currentTarget, valueBefore.current);
        })}
        onLostPointerCapture={after(input.onLostPointerCapture, ({ pointerId }) => jelly.current?.release(pointerId))}
        onPointerEnter={after(input.onPointerEnter, ({ pointerType }) => jelly.current?.hover(pointerType === 'mouse'))}
        onPointerLeave={after(input.onPointerLeave, () => jelly.current?.hover(false))}
        onFocus={after(input.onFocus, ({ target }) => hasFocusRing(target) && jelly.current?.raise())}
        onBlur={after(input.onBlur, () => jelly.current?.settle())}
        onKeyDown={after(input.onKeyDown, (event) => {
          // With Command the editor has its own use for them, or a Mac's browser leaves the page.
          if (stepKeys.has(event.key) && !event.metaKey) event.stopPropagation();
          // Escape isn't stopped above, so it also goes on to the window. During a drag the
          // jelly's capturing listener has settled the drop before this runs.
          if (event.key === 'Escape') jelly.current?.settle();
          else if (stepKeys.has(event.key) && !event.defaultPrevented) jelly.current?.raise();
        })}
      />
    </div>
  );
}

/** A finger has already set the slider where it came down by the time it turns out to scroll the page. */
function putBack(input: HTMLInputElement, value: number | null): void {
  // An unchanged value sends no event, so the owner isn't told of a change that didn't happen.
  if (value === null || input.valueAsNumber === value) return;
  input.valueAsNumber = value;
  // Setting a value from a script fires no event. This one makes React call `onChange`, so the
  // owner or the own state goes back too, say from 90 to 40.
  input.dispatchEvent(new Event('input', { bubbles: true }));
}

const stepKeys = new Set(['ArrowLeft', 'ArrowRight', 'ArrowUp', 'ArrowDown', 'Home', 'End', 'PageUp', 'PageDown']);

/**
 * Joins the owner's handler, if there is one, with the slider's. The second runs even when the
 * first prevents the default, so a handler that should respect that checks `defaultPrevented`
 * itself.
 */
function after<Event extends SyntheticEvent>(
  owners: ((event: Event) => void) | undefined,
  own: (event: Event) => void,
) {
  return (event: Event) => {
    owners?.(event);
    own(event);
  };
}
