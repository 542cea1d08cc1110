import { isTextEntryTarget } from '#platform';
import { handOverTyped } from '#platform/ui';

/**
 * The field beside the canvas in which somebody types, whose panel is about to go. The answer goes on in the same one once it is back, or the next
 * letters would be commands.
 */
export function keepField(): () => void {
  const field = document.activeElement;
  const isTyped = isTextEntryTarget(field) && field?.closest(panels);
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

function fieldsNamed(name: string): readonly Field[] {
  return [...document.querySelectorAll<Field>(`${panels} :is(input, textarea)`)].filter(
    (field) => field.getAttribute('aria-label') === name,
  );
}
