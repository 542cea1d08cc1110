/** Whether a key belongs to what an input method composes. Safari tells of the Return that ends it only afterwards, and says so by its number alone. */
export function isForInputMethod({ isComposing, keyCode }: Pick<KeyboardEvent, 'isComposing' | 'keyCode'>): boolean {
  return isComposing || keyCode === 229;
}
