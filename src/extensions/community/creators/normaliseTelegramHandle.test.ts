/*
 * Checks which typed texts count as a Telegram name: good ones come out bare and in lower case,
 * blank ones empty, the rest undefined, like 33 letters where 32 fit.
 */
import { expect, test } from 'vitest';
import { normaliseTelegramHandle } from './normaliseTelegramHandle';

test.each([
  ['@Frestovane_News', 'frestovane_news'],
  [' HTTPS://T.me/Frestovane/ ', 'frestovane'],
  ['frestovane', 'frestovane'],
  ['', ''],
  ['  ', ''],
  ['@', undefined],
  ['@@frestovane', undefined],
  ['9lives', undefined],
  ['a'.repeat(33), undefined],
  ['https://t.me/frestovane/12', undefined],
  ['https://example.com/frestovane', undefined],
  ['http://t.me/frestovane', undefined],
])('"%s" names the channel %s', (text, handle) => expect(normaliseTelegramHandle(text)).toBe(handle));
