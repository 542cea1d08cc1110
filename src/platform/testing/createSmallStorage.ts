/** A page's local storage with its keys, which takes no text of more characters. */
export function createSmallStorage(room: number): Record<string, string> {
  const texts: Record<string, string> = {};
  const setItem = (key: string, text: string) => {
    if (text.length > room) throw new Error('QuotaExceededError');
    texts[key] = text;
  };
  const hidden = { enumerable: false };
  return Object.defineProperties(texts, {
    setItem: { ...hidden, value: setItem },
    getItem: { ...hidden, value: (key: string) => texts[key] },
    removeItem: { ...hidden, value: (key: string) => delete texts[key] },
  });
}
