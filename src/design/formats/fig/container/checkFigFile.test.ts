/*
 * Checks that each kind of broken or oversized file is refused with its own message. The archive
 * cases overwrite a few bytes of one sound file at offsets counted from its end record or its
 * directory; the document cases build a schema and a message by hand and wrap them in a container.
 * The messages matter as much as the refusal, since they show that the intended check stopped the
 * file and not an earlier one.
 */
import { deflateSync, strToU8, zipSync } from 'fflate';
import { expect, test } from 'vitest';
import { ByteBuffer } from '../../kiwi/ByteBuffer';
import { encodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import { parseKiwiSchema } from '../../kiwi/parseKiwiSchema';
import { createFigFile } from '../../testing/createFigFile';
import { checkFigFile } from './checkFigFile';
import { writeFigKiwiContainer } from './figKiwiStream';

const file = createFigFile([{ type: 'DOCUMENT' }], { images: [{ name: 'images/a', data: new Uint8Array(100) }] });
/**
 * The end record of a ZIP without a comment is its last 22 bytes, and 16 bytes into it lies the
 * offset of the directory.
 */
const end = file.length - 22;
const directory = new DataView(file.buffer).getUint32(end + 16, true);

test('a file may be as large as the limit, with the longest comment', () => {
  const comment = new Uint8Array(0xffff);
  const commented = Uint8Array.of(...file, ...comment);
  // Bytes 20 and 21 of the end record hold the length of the comment, here the largest that two
  // bytes can say.
  commented.set([0xff, 0xff], end + 20);
  expect(() => checkFigFile(commented)).not.toThrow();
  // Exactly 16,777,216 zeros pass the size check and fail only for not being an archive; one byte
  // more fails for its size.
  expect(() => checkFigFile(new Uint8Array(2 ** 24))).toThrow('Выберите локальный файл');
  expect(() => checkFigFile(new Uint8Array(2 ** 24 + 1))).toThrow('размером до 16 МБ');
});

// Numbers in a ZIP are little-endian: 0xb8, 11 is 184 + 11 × 256 = 3,000, and 1, 0, 0, 4 is 64 MB
// and one byte. Offsets from `directory` hit the first directory entry, while the bare 8 and 28
// hit the header in front of the first entry's data.
test.each<[string, number, number[], string]>([
  ['no archive', 0, [0], 'Выберите локальный файл .fig, сохранённый в Figma.'],
  ['an end record that lies about its comment', end + 20, [1], 'Повреждённый ZIP-контейнер .fig.'],
  ['several volumes', end + 4, [1], 'Многотомные и слишком большие ZIP-контейнеры .fig не поддерживаются.'],
  ['3,000 entries', end + 8, [0xb8, 11, 0xb8, 11], 'Многотомные и слишком большие ZIP-контейнеры'],
  ['a directory elsewhere', end + 16, [0], 'Повреждённый каталог .fig.'],
  ['no entry where one should be', directory, [0], 'Повреждённая запись каталога .fig.'],
  ['an encrypted entry', directory + 8, [1], 'Зашифрованный или ZIP64-файл .fig не поддерживается.'],
  ['an unknown method', directory + 10, [12], 'Зашифрованный или ZIP64-файл'],
  ['sizes in ZIP64', directory + 24, [255, 255, 255, 255], 'Зашифрованный или ZIP64-файл'],
  ['a name that leaves the folder', directory + 46, [...strToU8('../canvas.')], 'Некорректные имена ресурсов в .fig.'],
  ['more than 64 MB inside', directory + 24, [1, 0, 0, 4], 'Распакованный .fig превышает 64 МБ.'],
  ['another method before the entry', 8, [8], 'Несогласованные заголовки ZIP в .fig.'],
  ['an entry that reaches into the directory', 28, [255, 255], 'Ресурс .fig пересекается с каталогом архива.'],
  ['an entry behind the end', directory + 42, [0, 0, 0, 127], 'данные выходят за границы файла'],
  ['a stored entry of two sizes', directory + 24, [1, 0, 0, 0], 'Некорректный размер ресурса .fig.'],
  ['a document of another name', directory + 46, [...strToU8('drawing')], 'В .fig отсутствует canvas.fig.'],
])('an archive with %s is refused', (_, offset, bytes, message) => {
  // Each case damages a copy, because `file` is shared by the whole table.
  const damaged = file.slice();
  damaged.set(bytes, offset);
  expect(() => checkFigFile(damaged)).toThrow(message);
});

test('an entry may not unpack to more than it claims, even if nobody reads it', () => {
  const archive = zipSync({ 'notes.txt': new Uint8Array(1e6) });
  const entry = new DataView(archive.buffer).getUint32(archive.length - 6, true);
  // The entry now claims 5 bytes but unpacks to a million. It isn't the document, so this shows
  // that the other entries are unpacked for the check as well.
  archive.set([5, 0, 0, 0], entry + 24);
  expect(() => checkFigFile(archive)).toThrow('Распакованный .fig превышает допустимый размер.');
});

test('entries can’t share their bytes, or a small file would unpack for minutes', () => {
  // Level 0 stores the data as it is, so packed and unpacked sizes must agree and both are patched
  // below.
  const archive = zipSync({ a: new Uint8Array(1000), b: new Uint8Array(1000) }, { level: 0 });
  const view = new DataView(archive.buffer);
  const entry = view.getUint32(archive.length - 6, true);
  // Both claim all that lies before the directory.
  for (const offset of [entry, entry + 47]) {
    view.setUint32(offset + 20, entry - 31, true);
    view.setUint32(offset + 24, entry - 31, true);
    view.setUint32(offset + 42, 0, true);
  }
  expect(() => checkFigFile(archive)).toThrow('Ресурс .fig пересекается с каталогом архива.');
});

test('an archive within the comment of another one isn’t read in its place', () => {
  const inner = createFigFile([{ type: 'DOCUMENT' }]);
  const outer = Uint8Array.of(...file, ...inner);
  // Both end records now reach exactly to the last byte, the outer one through its comment. The
  // directory offset of the inner one counts from its own start, so it points to the wrong place
  // in the joined file.
  new DataView(outer.buffer).setUint16(end + 20, inner.length, true);
  expect(() => checkFigFile(outer)).toThrow('Повреждённый каталог .fig.');
});

test('an archive has one document', () => {
  // The message is a single 0, which ends a message without fields. Either name marks a document,
  // so an archive with both has two.
  const [canvas, deflated] = [stream('message Message {}', [0]), { level: 6 } as const];
  expect(() => checkFigFile(zipSync({ canvas: [canvas, deflated] }))).not.toThrow();
  expect(() => checkFigFile(zipSync({ canvas, 'canvas.fig': canvas }))).toThrow(
    'В .fig найдено несколько документов canvas.',
  );
});

/**
 * The numbers in this schema are the field ids that begin the messages below. A `Nothing` takes no
 * bytes at all, so a list of millions fits in a few bytes and only counting can stop it.
 */
const node = 'message NodeChange { NodeChange[] children = 1; }';
const tree = `message Message { NodeChange[] nodes = 1; uint id = 2; string name = 3; byte[] bytes = 4; Nothing[] list = 5; }
  ${node} struct Nothing {}`;

// Schemas given as bytes start with the number of definitions; 65, 0 is the name "A" with its
// closing zero, then come the kind and the number of fields. Fifteen lengths of zero after the two
// real chunks make 17. In the deep case each pair 1, 1 opens a list with one node inside the last,
// 70 times over. Two lists of 6,000 nodes and nine of 250,000 nothings pass one by one and break
// the limit only in sum.
test.each<[string, Uint8Array, string]>([
  ['other letters at its start', strToU8('fig-kiwi'), 'данные выходят за границы файла'],
  ['no chunks', strToU8('fig-kiwi\x01\0\0\0'), 'В контейнере .fig отсутствует схема или содержимое.'],
  ['one byte too many', withChunks([0]), 'данные выходят за границы файла'],
  ['17 chunks', withChunks(new Array(15 * 4).fill(0)), 'В контейнере .fig слишком много блоков.'],
  ['a schema of 2 MB', container(new Uint8Array(2e6), [0]), 'Распакованный .fig превышает допустимый размер.'],
  ['5,000 definitions', container(varUint(5000), [0]), 'Схема .fig слишком сложная.'],
  ['50,000 fields', container(Uint8Array.of(1, 65, 0, 2, ...varUint(50_000)), [0]), 'Схема .fig слишком сложная.'],
  ['a schema that ends early', container(Uint8Array.of(1, 65, 0, 2, 9, 65, 0), [0]), 'Повреждённая схема .fig.'],
  ['more than a schema', container(Uint8Array.of(0, 0), [0]), 'Повреждённая схема .fig.'],
  ['a kind of its own', container(Uint8Array.of(1, 65, 0, 3, 0), [0]), 'Некорректный тип определения в .fig.'],
  ['a name that all objects have', stream('message constructor {}', [0]), 'Некорректное имя в схеме .fig.'],
  [
    'two definitions of one name',
    container(Uint8Array.of(2, 65, 0, 1, 0, 65, 0, 1, 0), [0]),
    'Повреждённая схема .fig.',
  ],
  ['a name of 257 letters', stream(`message ${'a'.repeat(257)} {}`, [0]), 'Некорректное имя в схеме .fig.'],
  ['a schema without a message', stream('message Other {}', [0]), 'Неизвестный тип в схеме .fig.'],
  ['an unknown field', stream(tree, [9]), 'Неизвестное поле в .fig.'],
  ['a message that goes on', stream(tree, [0, 0]), 'Лишние данные в документе .fig.'],
  ['a message that ends early', stream(tree, [2]), 'Лишние данные в документе .fig.'],
  ['an endless text', stream(tree, [3, 65]), 'Unterminated string in Kiwi message'],
  ['more bytes than there are', stream(tree, [4, 9, 0]), 'данные выходят за границы файла'],
  [
    'a list of 10,001 nodes',
    stream(tree, [1, ...varUint(10_001)]),
    'В .fig слишком много элементов. Максимум — 10 000 слоёв.',
  ],
  ['a list of 2,000,001 nothings', stream(tree, [5, ...varUint(2_000_001)]), 'В .fig слишком много элементов.'],
  [
    'two lists of 6,000 nodes',
    stream(tree, [...nodes(6000), ...nodes(6000), 0]),
    'В .fig больше 10 000 записей слоёв.',
  ],
  [
    '70 nodes in each other',
    stream(tree, new Array(140).fill(1)),
    'Вложенность или сложность .fig превышает допустимую.',
  ],
  [
    'nine times 250,000 nothings',
    stream(tree, new Array(9).fill([5, ...varUint(250_000)]).flat()),
    'Вложенность или сложность .fig превышает допустимую.',
  ],
])('a document with %s is refused', (_, document, message) => {
  expect(() => checkFigFile(document)).toThrow(message);
});

function stream(schema: string, message: number[]): Uint8Array {
  return container(encodeKiwiBinarySchema(parseKiwiSchema(schema)), message);
}

/**
 * The message goes in unpacked bytes to the writer, while the schema must already be deflated.
 */
function container(schema: Uint8Array, message: number[]): Uint8Array {
  return writeFigKiwiContainer(deflateSync(schema), Uint8Array.from(message));
}

/** A sound document with something behind it. */
function withChunks(chunks: number[]): Uint8Array {
  return Uint8Array.of(...stream(tree, [0]), ...chunks);
}

function nodes(count: number): number[] {
  // Field 1, the length of the list, and a lone 0 for each node, which is a node without fields.
  return [1, ...varUint(count), ...new Array(count).fill(0)];
}

function varUint(value: number): Uint8Array {
  const buffer = new ByteBuffer();
  buffer.writeVarUint(value);
  return buffer.toUint8Array();
}
