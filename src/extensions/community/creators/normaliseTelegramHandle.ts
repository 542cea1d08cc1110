/** The Telegram name in what somebody typed: with "@", as a link or bare. Empty text stays empty; what is no name gives nothing. */
export function normaliseTelegramHandle(text: string): string | undefined {
  const typed = text.trim();
  if (!typed) return '';
  const [, linked, bare] = (typed.length <= longestText && telegramName.exec(typed)) || [];
  return (linked ?? bare)?.toLowerCase();
}

/** Where a public account or channel is found on the web. */
export function telegramAddress(handle: string): string {
  return `https://t.me/${handle}`;
}

const longestText = 256;

const telegramName = /^(?:https:\/\/t\.me\/([a-z]\w{0,31})\/?|@?([a-z]\w{0,31}))$/i;
