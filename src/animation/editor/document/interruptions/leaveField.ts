import { isTextEntryTarget } from '#platform';

/** Leaves the field that was being typed in before a press elsewhere does anything: what was typed belongs to the moment before. */
export function leaveField(pressed: Element | null): void {
  const field = pressed?.ownerDocument?.activeElement;
  if (field && isTextEntryTarget(field) && !field.contains(pressed)) (field as HTMLElement).blur();
}
