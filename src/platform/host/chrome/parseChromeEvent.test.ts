/*
 * Feeds events to the three parsers together with hand-made screen states and checks what comes
 * through and what is dropped as undefined. All the states derive from `home` and keep its scope,
 * so one event header suits them, and a refused row fails for the reason in its title. The Base64
 * check is tried apart from the parsers, with Node's `Buffer` as the measure of what an encoder
 * writes.
 */
import { expect, test } from 'vitest';
import { chromeActions } from './chromeActions';
import { isBase64Text } from './isBase64Text';
import { defaultChromeState, type NativeChromeState } from './NativeChromeState';
import { parseChromeAction, parseChromeImport, parseCommunitySearch } from './parseChromeEvent';

const frame = { x: 0, y: 0, width: 44, height: 44 };
const home: NativeChromeState = {
  ...defaultChromeState,
  version: 1,
  scopeID: 'home',
  screen: 'home',
  page: 'home',
  title: 'Frestovane',
};
const community: NativeChromeState = {
  ...home,
  page: 'community',
  communitySection: 'works',
  communitySearchFrame: frame,
};
/**
 * `page` is still "home" here, so the rows with this state also show that `screen` decides:
 * "page.settings" is refused although the page would fit.
 */
const editor: NativeChromeState = { ...home, screen: 'editor', title: 'Звезда', playbackVisible: true, canRedo: true };
const event = { version: 1, scopeID: 'home' };

// "toString" stands for names that each object inherits. The parser searches the table's own keys,
// so it finds nothing instead of calling an inherited method.
test.each<[string, string, NativeChromeState, boolean]>([
  ['on the home screen', 'page.settings', community, true],
  ['of the other screen', 'page.settings', editor, false],
  ['of the home page', 'home.create', home, true],
  ['of another page', 'home.create', community, false],
  ['of the shell’s section switcher', 'community.section.kits', community, true],
  ['of a switcher that the page draws itself', 'community.section.kits', { ...home, page: 'community' }, false],
  ['of the account button', 'account.connect', { ...home, accountFrame: frame }, true],
  ['of an account button without a place', 'account.connect', { ...home, accountFrame: { ...frame, width: 0 } }, false],
  ['that can be done', 'editor.redo', editor, true],
  ['with nothing to undo', 'editor.undo', editor, false],
  ['of playback', 'playback.next', editor, true],
  ['of playback that is hidden', 'playback.next', { ...editor, playbackVisible: false }, false],
  ['while a dialog is open', 'editor.back', { ...editor, modalOpen: true }, false],
  ['while the editor closes', 'editor.back', { ...editor, closing: true }, false],
  ['for a screen that is gone', 'editor.back', { ...editor, scopeID: 'editor' }, false],
  ['that nobody knows', 'toString', editor, false],
])('a command %s', (_, action, state, isAccepted) => {
  expect(parseChromeAction({ ...event, action }, state)).toBe(isAccepted ? action : undefined);
});

// Adding or removing a command means changing this number too.
test('the shell knows 34 commands', () => expect(Object.keys(chromeActions)).toHaveLength(34));

// Case doesn't matter in the extension. An .aep file must come as Base64 and the other formats as
// text, never with both fields. In the last row the error wins, and the name and text beside it
// are dropped.
test.each<[string, object, object | undefined]>([
  ['a text', { filename: 'star.SVG', text: '<svg/>' }, { filename: 'star.SVG', text: '<svg/>' }],
  ['a big text', { filename: 'a.json', text: ' '.repeat(8_000_001) }, undefined],
  ['bytes', { filename: 'звезда.AEP', base64: 'AAAA' }, { filename: 'звезда.AEP', base64: 'AAAA' }],
  ['bytes as a text', { filename: 'a.AEP', text: 'RIFX' }, undefined],
  ['a text with bytes', { filename: 'a.svg', text: '', base64: 'AAAA' }, undefined],
  ['a path', { filename: '../a.svg', text: '' }, undefined],
  ['a name of two lines', { filename: 'a\n.svg', text: '' }, undefined],
  ['another format', { filename: 'a.png', text: '' }, undefined],
  ['a failure', { error: 'Нет доступа', filename: 'a.svg', text: '' }, { error: 'Нет доступа' }],
])('%s picked in the shell', (_, detail, file) => {
  expect(parseChromeImport({ ...event, ...detail }, home)).toEqual(file);
  // The same details bring nothing on the community page, since only the home page takes files.
  expect(parseChromeImport({ ...event, ...detail }, community)).toBeUndefined();
});

test('search text counts only while the shell’s field stands on the page', () => {
  const detail = { ...event, value: 'кот' };
  expect(parseCommunitySearch(detail, community)).toBe('кот');
  expect(parseCommunitySearch({ ...event, value: '' }, community)).toBe('');
  // The longest text taken is 200 characters, so 201 is the first length to be dropped.
  expect(parseCommunitySearch({ ...event, value: 'к'.repeat(201) }, community)).toBeUndefined();
  expect(parseCommunitySearch(detail, { ...community, communitySearchFrame: null })).toBeUndefined();
});

test('Base64 counts only as an encoder writes it', () => {
  // "AB==" decodes to the byte 0 but leaves a spare bit set, and encoding that byte gives "AA==",
  // so it doesn't count. "AQ==" is the byte 1 with its four spare bits at zero and does.
  const texts = ['', 'AA==', 'AB==', 'AQ==', 'AAA=', 'AAB=', 'AAE=', 'AAAA', 'AA=A', 'A===', 'AAA', 'AA A', 'A-_A'];
  const canonical = texts.filter((text) => text && Buffer.from(text, 'base64').toString('base64') === text);
  expect(texts.filter(isBase64Text)).toEqual(canonical);
  // Both texts have 10,666,668 characters, so length alone can't part them. The first ends in one
  // "=", which makes 8,000,001 - 1 = 8,000,000 bytes and just fits; the second has no padding and
  // is one byte over.
  expect(isBase64Text(Buffer.alloc(8_000_000).toString('base64'))).toBe(true);
  expect(isBase64Text(Buffer.alloc(8_000_001).toString('base64'))).toBe(false);
});
