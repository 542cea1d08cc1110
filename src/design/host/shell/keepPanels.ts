import { handOverTyped, isTextEntryTarget } from '#platform';

/** The panels beside the canvas are about to go. Once they are back, the answer shows the same part of them, and goes on in the field with the caret. */
export function keepPanels(): () => void {
  const scrolled = parts().flatMap(({ className, scrollTop }) => (scrollTop ? [{ className, scrollTop }] : []));
  const typeOn = keepField();
  return () => {
    for (const { className, scrollTop } of scrolled)
      for (const part of parts()) if (part.className === className) part.scrollTop = scrollTop;
    typeOn();
  };
}

/** Without it the next letters would be commands. Some browsers take the caret from the design's name, too, while that waits. */
function keepField(): () => void {
  const field = document.activeElement;
  const isTyped = isTextEntryTarget(field) && field?.closest(typed);
  const name = field?.getAttribute('aria-label');
  if (!isTyped || !name) return () => {};
  const place = fieldsNamed(name).indexOf(field as Field);
  const { selectionStart, selectionEnd } = field as Field;
  return () => {
    const again = fieldsNamed(name)[place];
    if (!again || document.activeElement !== document.body) return;
    again.scrollIntoView({ block: 'nearest' });
    handOverTyped(again);
    // Fields of numbers don't tell where their caret is.
    if (selectionStart !== null) again.setSelectionRange(selectionStart, selectionEnd);
  };
}

type Field = HTMLInputElement | HTMLTextAreaElement;

const panels = '[data-design-editor] aside';

/** Where something is typed beside the canvas. */
const typed = `${panels}, [data-design-editor] header`;

/** What scrolls in them. */
const parts = () => [...document.querySelectorAll(`${panels} > div, ${panels} > div > div`)];

function fieldsNamed(name: string): readonly Field[] {
  return [...document.querySelectorAll<Field>(`:is(${typed}) :is(input, textarea)`)].filter(
    (field) => field.getAttribute('aria-label') === name,
  );
}
