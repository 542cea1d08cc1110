const opening = '"([{¡¿“‘‚„«‹⸘（〔〈《「『【〖〘〚';
const apostrophes = "'’";
const closingQuotes = '”’»›」』】》〉〕）';
/** What stays with the word before it. */
const sticky = '.,!?:;،؛؟।॥၊။၌၍၏)]}%"”’»›…';
/** What never begins a line of Chinese or Japanese text. */
const lineStartProhibited = '，．！：；？、。・）〕〉》」』】〗〙〛ー々〻ゝゞヽヾ';
/** Signs of currencies, percent and the like, which stay with their number. */
const numericAffixes =
  '$%+\\\\¢-¥°±\\u058F\\u0609-\\u060B\\u066A\\u07FE\\u07FF\\u09F2\\u09F3\\u09F9-\\u09FB\\u0AF1\\u0BF9\\u0D79\\u0E3F\\u17DB‰-‷⁗\\u20A0-\\u20CF℃℉№−∓\\uA838\\uFDFC\\uFE69\\uFE6A＄％￠￡￥￦\\u{11FDD}-\\u{11FE0}\\u{1E2FF}\\u{1ECAC}\\u{1ECB0}';
const cjk =
  '\\u3000-\\u30FF\\u3130-\\u318F\\u3400-\\u4DBF\\u4E00-\\u9FFF\\uAC00-\\uD7AF\\uF900-\\uFAFF\\uFF00-\\uFFEF\\u{20000}-\\u{2A6DF}\\u{2A700}-\\u{2EE5D}\\u{2F800}-\\u{2FA1F}\\u{30000}-\\u{33479}';

const anyPunctuation = `${escaped(opening)}${escaped(sticky)}${escaped(apostrophes)}`;
const stickyOther = [...sticky].filter((character) => !closingQuotes.includes(character)).join('');

export const containsCJK = tester(`[${cjk}]`);
export const containsArabic = tester('\\p{Script=Arabic}');
export const isLoneOpening = tester(`^[${escaped(opening)}]$`);
export const isLeftSticky = tester(`^[${escaped(sticky)}]$`);
export const isLineStartProhibited = tester(`^[${escaped(lineStartProhibited)}]$`);
export const isKinsokuOnly = tester(`^[${escaped(lineStartProhibited + sticky)}]+$`);
export const endsWithClosingQuote = tester(`[${escaped(closingQuotes)}][${escaped(stickyOther)}]*$`);
export const isNumeric = tester('^[\\p{Nd}:\\-/×,.+–—]+$');
export const containsDigit = tester('\\p{Nd}');
export const startsWithDigit = tester('^\\p{M}*\\p{Nd}');
export const endsWithJoinPunctuation = tester(`[.,:;${numericAffixes}]\\p{M}*$`);
export const endsWithNumericAffix = tester(`[${numericAffixes}]\\p{M}*$`);

/** Belongs to what stands before it. */
export const sticksToPrevious = tester(
  `^(?:[\\\\\\p{M}]*[${anyPunctuation}][\\\\\\p{M}${anyPunctuation}]*|[${escaped(sticky)}${numericAffixes}][${escaped(sticky)}${numericAffixes}\\p{M}]*)$`,
);
/** Belongs to what follows it. */
export const sticksToNext = tester(
  `^(?:[\\\\\\p{M}]*[${anyPunctuation}][\\\\\\p{M}${anyPunctuation}]*|[${escaped(opening + apostrophes)}${numericAffixes}\\p{M}]+)$`,
);

const carried = new RegExp(`[${escaped(opening + apostrophes)}\\p{M}]+$`, 'u');

/** Where opening punctuation at the end of a text begins; its length where there is none or nothing else. */
export function carriedPunctuationStart(text: string): number {
  return carried.exec(text)?.index || text.length;
}

function tester(pattern: string): (text: string) => boolean {
  const expression = new RegExp(pattern, 'u');
  return (text) => expression.test(text);
}

function escaped(characters: string): string {
  return characters.replace(/[\\\]^[-]/g, '\\$&');
}
