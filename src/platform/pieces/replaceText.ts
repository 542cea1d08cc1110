/** As if it had been typed. */
export function replaceText(input: HTMLInputElement, text: string, selection: SelectionMode = 'select'): void {
  if (input.type === 'number') {
    // Such inputs let nobody else change a part of their text.
    input.select();
    document.execCommand(text ? 'insertText' : 'delete', false, text);
    input.select();
    return;
  }
  input.setRangeText(text, 0, input.value.length, selection);
  input.dispatchEvent(new Event('input', { bubbles: true }));
}
