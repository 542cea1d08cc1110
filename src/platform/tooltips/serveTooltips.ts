import { lastPressWasKey } from '../pieces/giveFocus';
import { borrowTitle, type ServedControl, tooltipText } from './borrowTitle';
import type { TooltipBubble } from './TooltipBubble';
import { mayHaveTooltip, tooltipControlAt } from './tooltipControl';

/** Lets the bubble follow the mouse and the keyboard through the controls of a layer; the result ends that. */
export function serveTooltips(layer: HTMLElement, bubble: TooltipBubble, bubbleId: string): () => void {
  let served: ServedControl | undefined;
  let shownText = '';
  let hovered: HTMLElement | undefined;
  let focused: HTMLElement | undefined;
  /** So that a control is looked for only once. */
  let movedOver: EventTarget | null = null;
  let hideTimer = 0;

  /** The control at a place of the page, if it has something to say. */
  function controlAt(place: EventTarget | null): HTMLElement | undefined {
    const control = tooltipControlAt(place, layer);
    const text = control && (control === served?.element ? served.text() : tooltipText(control));
    return text ? control : undefined;
  }

  function show(control: HTMLElement) {
    clearTimeout(hideTimer);
    const isNew = served?.element !== control;
    if (isNew) served?.release();
    if (!served || isNew) served = borrowTitle(control, bubbleId);
    const text = served.text();
    if (isNew || text !== shownText) bubble.say(text, control);
    shownText = text;
    bubble.showOver(control);
    page.observe(document.documentElement, { childList: true, subtree: true, attributeFilter });
  }

  function hide() {
    clearTimeout(hideTimer);
    page.disconnect();
    served?.release();
    served = hovered = focused = undefined;
    bubble.hide();
  }

  /** Shows the control, or goes back to the one that is still hovered or focused. Without any, the bubble waits a moment for the next. */
  function showOrLeave(control: HTMLElement | undefined) {
    const next = [control, hovered, focused].find((other) => other && mayHaveTooltip(other, layer));
    clearTimeout(hideTimer);
    if (next) show(next);
    else hideTimer = window.setTimeout(hide, 140);
  }

  /** The control may be renamed, disabled, covered or gone. */
  function checkControl() {
    if (!served) return;
    if (!mayHaveTooltip(served.element, layer) || !served.text()) hide();
    else if (served.text() !== shownText) show(served.element);
  }
  const page = new MutationObserver(checkControl);

  function placeAgain() {
    checkControl();
    if (served) bubble.place(served.element);
  }

  const listening = new AbortController();
  const { signal } = listening;
  addEventListener('resize', placeAgain, { signal });
  addEventListener('scroll', placeAgain, { signal, capture: true });

  const on = <Name extends keyof HTMLElementEventMap>(name: Name, react: (event: HTMLElementEventMap[Name]) => void) =>
    layer.addEventListener(name, react, { signal });
  // Not "pointerover", which also comes when the page changes under a resting mouse.
  on('pointermove', ({ pointerType, target }) => {
    if (pointerType === 'touch' || target === movedOver) return;
    movedOver = target;
    hovered = controlAt(target);
    if (hovered) show(hovered);
  });
  on('pointerout', ({ pointerType, relatedTarget }) => {
    if (pointerType === 'touch') return;
    movedOver = null;
    hovered = undefined;
    if (controlAt(relatedTarget) !== served?.element) showOrLeave(undefined);
  });
  on('focusin', ({ target }) => {
    const isQuiet = target instanceof HTMLElement && 'quietFocus' in target.dataset;
    focused = lastPressWasKey() && !isQuiet ? controlAt(target) : undefined;
    showOrLeave(focused);
  });
  on('focusout', ({ relatedTarget }) => {
    if (controlAt(relatedTarget)) return;
    focused = undefined;
    showOrLeave(undefined);
  });
  on('keydown', ({ key }) => key === 'Escape' && hide());
  on('click', ({ detail, target }) => {
    const control = controlAt(target);
    if (detail && hovered && control) show(control);
  });

  return () => {
    listening.abort();
    hide();
  };
}

/** Whatever decides about a control's tooltip. */
const attributeFilter = [
  'inert',
  'hidden',
  'aria-hidden',
  'aria-modal',
  'disabled',
  'aria-disabled',
  'aria-expanded',
  'aria-label',
  'data-tooltip',
  'title',
  'lang',
];
