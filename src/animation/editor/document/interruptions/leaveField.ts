import { isTextEntryTarget } from '#platform';

/**
 * Leaves the field that was being typed in before a press elsewhere does anything: what was typed belongs to the moment before.
 * So does a colour whose picker the press closes, which the browser tells only later.
 */
export function leaveField(pressed: Element | null): void {
  const field = pressed?.ownerDocument?.activeElement;
  if (!field) return;
  const holdsValue = isTextEntryTarget(field) || field.matches('input[type="color"]');
  if (holdsValue && !field.contains(pressed)) (field as HTMLElement).blur();
}

/** The field in which somebody is typing. Without a page nobody types. */
export function typedField(): HTMLElement | undefined {
  if (typeof document === 'undefined') return undefined;
  const { activeElement } = document;
  return activeElement instanceof HTMLElement && isTextEntryTarget(activeElement) ? activeElement : undefined;
}

/** The same whatever comes next. */
export function leaveAnyField(): void {
  if (typeof document !== 'undefined') leaveField(document.body);
}
