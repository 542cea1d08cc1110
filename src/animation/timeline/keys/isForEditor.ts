type ArrowPress = Pick<KeyboardEvent, 'key' | 'altKey' | 'ctrlKey' | 'metaKey'>;

/** Whether an arrow pressed on a key is a shortcut, such as the one that goes to the next key, and doesn't move this one. */
export function isForEditor({ key, altKey, ctrlKey, metaKey }: ArrowPress): boolean {
  return key.startsWith('Arrow') && (altKey || ctrlKey || metaKey);
}
