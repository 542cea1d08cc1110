/**
 * The name of the pressed key. Latin letters, plus, minus and brackets go by what they write, since they lie elsewhere on German, French and
 * Japanese keyboards, brackets behind Alt. All else goes by its place, so that the K key is "k" in Russian, too.
 */
export function keyName({ code, key }: Pick<KeyboardEvent, 'code' | 'key'>): string {
  if (/^[a-z+[\]-]$/i.test(key)) return key.toLowerCase();
  const [, letterOrDigit] = /^(?:Key|Digit)([A-Z0-9])$/.exec(code) ?? [];
  return letterOrDigit?.toLowerCase() ?? keyCodeNames[code] ?? (key === ' ' ? 'space' : key.toLowerCase());
}

/** Names of the physical keys that are neither letters nor digits. */
const keyCodeNames: Record<string, string> = {
  BracketLeft: '[',
  BracketRight: ']',
  Comma: ',',
  Period: '.',
  Slash: '/',
  Equal: '=',
  Minus: '-',
  NumpadAdd: '+',
  NumpadSubtract: '-',
  Numpad0: '0',
  Space: 'space',
  Escape: 'escape',
  Backspace: 'backspace',
  Delete: 'delete',
  Enter: 'enter',
  Tab: 'tab',
  Home: 'home',
  End: 'end',
  PageUp: 'pageup',
  PageDown: 'pagedown',
  ArrowLeft: 'arrowleft',
  ArrowRight: 'arrowright',
  ArrowUp: 'arrowup',
  ArrowDown: 'arrowdown',
  F9: 'f9',
};
