/** One control of each kind that an editor has around its work, in a row of its own. */
export function showControls(around: HTMLElement): void {
  around.innerHTML = `
    <button>Press</button>
    <button role="tab">Tab</button>
    <details><summary>More</summary></details>
    <input type="checkbox" aria-label="Tick">
    <input type="radio" aria-label="This"><input type="radio" aria-label="That">
    <input type="range" aria-label="Slide">
    <select aria-label="Choose"><option>b</option><option>r</option></select>
    <label tabindex="-1">Row <input aria-label="Type"></label>`;
  around.querySelector('[aria-label="Type"]')?.addEventListener('keydown', (event) => {
    if ((event as KeyboardEvent).key === 'Enter') around.querySelector('label')?.focus();
  });
}

/** Ways in which somebody with a mouse has used one of them last: its name, and what was pressed then. */
export const usedControls: readonly (readonly [use: string, name: string, then: string])[] = [
  ['a button', 'Press', ''],
  ['a tab', 'Tab', ''],
  ['what unfolds', 'More', ''],
  ['a check box', 'Tick', ''],
  ['one of several', 'This', ''],
  ['a list that was closed again', 'Choose', '{Escape}'],
  ['a typed value', 'Type', '5{Enter}'],
];

/** What the controls show, to see that a key has changed none. */
export function shownByControls(around: HTMLElement): unknown[] {
  const { open } = around.querySelector('details') ?? {};
  const inputs = [...around.querySelectorAll<HTMLInputElement | HTMLSelectElement>('input, select')];
  return [open, ...inputs.map((input) => ('checked' in input && input.checked) || input.value)];
}
