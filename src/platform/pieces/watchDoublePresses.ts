import { swallowClick } from '../gestures/swallowClick';

interface Press {
  readonly at: number;
  readonly x: number;
  readonly y: number;
  readonly button: number;
  readonly control: Element | null;
  /** Where the control lay. */
  readonly box: DOMRect | undefined;
  /** The dialog, sheet, palette or menu that lay above all others. */
  readonly surface: Element | undefined;
  readonly isInSurface: boolean;
  /** On what dims the page around a dialog. */
  readonly isBeside: boolean;
  /** When the screen showed what its click did; infinite until then. */
  answeredAt?: number;
}

let last: Press | undefined;

/**
 * The second half of a double click reaches nothing that the first half has brought under the pointer: neither what lay below a dialog or menu
 * that has closed, nor what has opened since, nor the page beside a dialog that has become smaller, nor what took the place of a row that has moved.
 */
export function watchDoublePresses(): void {
  addEventListener('pointerdown', onPointerDown, true);
  addEventListener('click', onClick, true);
}

function onClick(): void {
  const press = last;
  if (!press) return;
  press.answeredAt = Number.POSITIVE_INFINITY;
  const note = () => {
    press.answeredAt = performance.now();
  };
  requestAnimationFrame(() => setTimeout(note));
}

function onPointerDown(event: PointerEvent): void {
  const press = pressOf(event);
  if (!last || !isSecondHalf(last, press, event.pointerType === 'mouse' ? 6 : 24)) {
    last = press;
    return;
  }
  event.stopPropagation();
  event.preventDefault();
  swallowClick();
}

function pressOf({ timeStamp: at, clientX: x, clientY: y, button, target }: PointerEvent): Press {
  const element = target instanceof Element ? target : null;
  const control = element?.closest(controls) ?? element;
  const surface = [...document.querySelectorAll('[role="dialog"][aria-modal="true"], [role="menu"]')].at(-1);
  const isInSurface = surface?.contains(element) ?? false;
  const isBeside = element === surface?.parentElement;
  return { at, x, y, button, control, box: control?.getBoundingClientRect(), surface, isInSurface, isBeside };
}

/** Whether a press belongs to the one before it, but lies on something else. `reach` is in pixels. */
function isSecondHalf(first: Press, second: Press, reach: number): boolean {
  // On a slow device people press again because nothing has happened yet.
  const isBlind = second.at < (first.answeredAt ?? first.at) + reactionMs;
  if ((second.at - first.at > doublePressMs && !isBlind) || second.button !== first.button || first.isBeside)
    return false;
  // Wherever that is: a dialog in which somebody works isn't closed in haste.
  if (first.isInSurface && second.isBeside && second.surface === first.surface) return true;
  const isSamePlace = Math.hypot(second.x - first.x, second.y - first.y) <= reach;
  return isSamePlace && second.control !== first.control && (second.surface !== first.surface || hasMovedAway(first));
}

/** Whether what was pressed now shows elsewhere, as a layer that opens goes to the top of the timeline. */
function hasMovedAway({ control, box }: Press): boolean {
  if (!box || !control?.matches(controls)) return false;
  const now = control.getBoundingClientRect();
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  return now.width > 0 && (x < now.left || x > now.right || y < now.top || y > now.bottom);
}

const controls = 'button, a, input, textarea, select, [role]';

/** As long as systems wait for the second click of a double click. */
const doublePressMs = 500;

/** What somebody does within this time was decided before they saw what the screen shows now. */
const reactionMs = 200;
