import { normaliseTelegramHandle } from '#extensions/community';

/** The Telegram names in what an author typed, each once. */
export function readCreators(text: string): string[] {
  const names = new Set(
    text
      .split(/[\s,;]+/)
      .filter(Boolean)
      .map(normaliseTelegramHandle),
  );
  if (names.has(undefined) || names.size > 8)
    throw new Error('Укажите до 8 корректных Telegram-юзернеймов или ссылок t.me.');
  return [...names].filter((name) => name !== undefined);
}
