import type { KeyboardEvent } from 'react';

/**
 * How the keyboard comes to the buttons that set the keys of a panel's values. Tab leads from value to value, and to the first button alone; the arrow
 * keys go on from there to all others.
 */
export function keyButtonStop(panel: 'layer' | 'effect', isFirst: boolean) {
  return {
    'data-key-button': panel,
    tabIndex: isFirst ? 0 : -1,
    onKeyDown: walk,
  };
}

function walk(event: KeyboardEvent<HTMLElement>): void {
  const { key, currentTarget, altKey, ctrlKey, metaKey } = event;
  const step = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }[key];
  if (!step || altKey || ctrlKey || metaKey) return;
  event.preventDefault();
  event.stopPropagation();
  const { keyButton } = currentTarget.dataset;
  const buttons = [...document.querySelectorAll<HTMLElement>(`[data-key-button="${keyButton}"]:enabled`)].filter(
    (button) => button.checkVisibility(),
  );
  buttons[buttons.indexOf(currentTarget) + step]?.focus();
}
