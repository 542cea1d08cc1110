/** A control for which the bubble speaks. */
export interface ServedControl {
  element: HTMLElement;
  text(): string;
  /** Gives back what was taken. */
  release(): void;
}

/** Takes a control's title away, so that the browser shows no tooltip of its own, and makes the bubble the control's description. */
export function borrowTitle(element: HTMLElement, bubbleId: string): ServedControl {
  const description = element.getAttribute('aria-describedby');
  element.setAttribute('aria-describedby', description ? `${description} ${bubbleId}` : bubbleId);
  let title = '';

  /** The control may get a new title at any time. */
  function takeTitle(): string {
    title = element.title || title;
    element.removeAttribute('title');
    return title;
  }
  takeTitle();

  return {
    element,
    text: () => tooltipText(element, takeTitle()),
    release() {
      if (title && !element.title) element.title = title;
      if (description === null) element.removeAttribute('aria-describedby');
      else element.setAttribute('aria-describedby', description);
    },
  };
}

/** What a control says about itself; empty when it says nothing. "cut" stands for its own text, where that has no room. */
export function tooltipText(control: HTMLElement, title = control.title): string {
  const { tooltip } = control.dataset;
  if (tooltip === 'cut') return cutText(control);
  return tooltip || title || control.getAttribute('aria-label') || '';
}

function cutText(control: HTMLElement): string {
  const cut = [control, ...control.children].find(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth);
  if (!cut) return '';
  // Small print below a name has lines of its own.
  const name = [...cut.childNodes].filter((node) => node instanceof Text).map((node) => node.data);
  return name.join('') || cut.textContent;
}
