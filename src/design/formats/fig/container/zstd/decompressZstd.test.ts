/*
 * Checks the unpacking from both sides: packed samples must give back their exact content, and
 * small frames written by hand must each fail with a certain message. The contents of the larger
 * samples come from a fixed row of numbers, so they needn't be stored beside their packed form.
 * The limit is one megabyte throughout.
 */
import { expect, test } from 'vitest';
import { decompressZstd } from './decompressZstd';

const megabyte = 1024 * 1024;

/** Packed by the reference program. */
test.each<[string, Uint8Array, number, string]>([
  [
    'several blocks that share their tables',
    encode(text(120)),
    435,
    'KLUv/WRyA8wDACJFExmAKWkDQGENwx7Bfz+iKH4l7ZQp8qlsgg4CV1dnxUFscU5ykHBACIhZlyAOCYBCQc4LwpBAEBPHvC6FwQCBmEyKAgMiQK4kHUpioUgE' +
      'C6hhLNnuVHYOQEJimEI7EBAiIaXWpHzzP+UeU0943V8P17JZc6m8hQrEAwBDRgvDyD8r9x2isrMxb0Xm+ujwrZajJpl5dFf0l3F+c5pYm57NveH619KNTZ31' +
      'qRws/J43EAe5F8BGhIjJMUWlozcmK5RQZIttEhpWB/9V2+qHkkSUY2Cjh7HGTi2NRk7X8uqCOHrviZQ+LPQlwy9eW+psgOGUYQbEAwBTxQk0WON02u1zrKWi' +
      'XXJoPFrpHkOz3kakmfMMo7V3ZFfljHN95vw6YwUr/LIT3TZD/qYsF0IEtoqHkkoA/+KS/u3RTMpxkFUVBcrYMsS4dnDhmsCUQIXWHJKmWLlXmjmUfDANlQCY' +
      'Bih0DIEzLgYPZ++qgubBeQqdAQCTAQNmkz/JmhpFRbeZcwMR/GOw9Tv4GkgvnzfB39TNA+zuXtAqx9ApyuFkNODAxU59MgX5NDRh',
  ],
  [
    'letters without repetitions',
    letters(300),
    161,
    'KLUv/WQsAJ0EAAZSIQngOZlyUxoA0AEdAB4AHQCN2RoQYkyExwFM/+Lui9xy5jANXsxZG5vT2ujBhuGcirNgAHhqqkuEhzZh6M0zgqAjYBdAxBZhuJpJMM6r' +
      'KrRdgVX1a6gaZaYI+ZIfCoegapweDGgBm9EbunIemC8hm0DrBcV7nS2EOVxubrbj2VAysI9lMgQDBAGUsKAFJU0RzoIjNPc=',
  ],
  ['a single byte, very often', new Uint8Array(4000), 23, 'KLUv/WSgDk0AABAAAAEAm/cBFhj6K7M='],
  ['bytes that nothing makes shorter', encode('short'), 18, 'KLUv/SQFKQAAc2hvcnSkqWFB'],
  [
    'the same text again and again',
    encode(text(12).repeat(40)),
    99,
    'KLUv/WSoEK0CAIJEDxKQzwGQo4eyY/5/AttoKHFyew5NRocjPq+k7aVJGafSqoV/+pwmW19Eg3DG+YruvQjzBRNlR0SchL7NywYHADRBhz5ch5dySVevtbix' +
      'pmMUyhFEYKK9',
  ],
])('%s', (_, content, size, packed) => {
  // `atob` gives a string with one character for each byte, so the character codes are the bytes.
  const bytes = Uint8Array.from(atob(packed), (letter) => letter.charCodeAt(0));
  // A packed text that was copied wrongly can show here by its length, before the unpacking is
  // blamed.
  expect(bytes).toHaveLength(size);
  expect(decompressZstd(bytes, megabyte)).toEqual(content);
  // The same data twice is two frames in a row, whose contents are joined. Only the length is
  // compared here.
  expect(decompressZstd(Uint8Array.of(...bytes, ...bytes), megabyte)).toHaveLength(2 * content.length);
});

/**
 * The four bytes of the frame signature 0xfd2fb528, lowest first.
 */
const magic = [0x28, 0xb5, 0x2f, 0xfd];
/** One byte that repeats five times, in the last block of its frame. */
const fiveTimes = [(5 << 3) | 2 | 1, 0, 0, 65];

// After the signature, 0x20 means no window byte and a size of one byte, so 0x20, 5 declares five
// bytes. 0xa0 means a size of four bytes, lowest first: 1, 0, 16, 0 is 1048577, one above the
// limit, while 0, 0, 9, 0 is 589824, which fits once but not twice. In a block header the lowest
// bit marks the last block, the next two hold the kind and the rest the size: 0x29, 0, 0 is a last
// block of kind 0 with five bytes, of which just one follows.
test.each([
  ['a frame that only programs skip', [0x50, 0x2a, 0x4d, 0x18, 0, 0, 0, 0], 'Неподдерживаемый контейнер zstd в .fig.'],
  ['bytes after the last frame', [...magic, 0x20, 5, ...fiveTimes, 0], 'Неподдерживаемый контейнер zstd в .fig.'],
  ['a reserved bit', [...magic, 0x28, 5, ...fiveTimes], 'Повреждённый заголовок zstd в .fig.'],
  ['a window of 2 MB', [...magic, 0x40, 11 << 3, 5, 0], 'Окно распаковки .fig слишком большое для этого устройства.'],
  ['no size', [...magic, 0, 0, ...fiveTimes], 'Этот .fig использует zstd без указанного размера.'],
  ['a size above the limit', [...magic, 0xa0, 1, 0, 16, 0], 'Распакованный .fig превышает допустимый размер.'],
  [
    'two frames above the limit',
    [1, 2].flatMap(() => [...magic, 0xa0, 0, 0, 9, 0, ...fiveTimes]),
    'превышает допустимый',
  ],
  ['an unknown kind of block', [...magic, 0x20, 5, 7, 0, 0], 'Повреждённый блок zstd в .fig.'],
  ['a block of 2 MB', [...magic, 0x20, 5, 0xfb, 0xff, 0xff, 65], 'Повреждённый блок zstd в .fig.'],
  ['more than it declares', [...magic, 0x20, 4, ...fiveTimes], 'Распакованный .fig превышает допустимый размер.'],
  ['less than it declares', [...magic, 0x20, 6, ...fiveTimes], 'Повреждённый блок zstd в .fig.'],
  ['a block that ends early', [...magic, 0x20, 5, 0x29, 0, 0, 65], 'данные выходят за границы файла'],
])('data with %s is refused', (_, bytes, message) => {
  // `toThrow` with a string asks only that the message contains it, so a part of the message is
  // enough.
  expect(() => decompressZstd(Uint8Array.from(bytes), megabyte)).toThrow(message);
});

function encode(text: string): Uint8Array {
  return new TextEncoder().encode(text);
}

/** Numbers that look like chance and are always the same. */
function numbers(count: number, below: number): number[] {
  // The packed samples hold what comes from this start and these factors, so changing either
  // breaks them. The products stay below 2 ** 53 and are therefore exact. The first number is
  // 48271, which below 997 gives 415.
  let last = 1;
  return Array.from({ length: count }, () => {
    last = (last * 48271) % 2147483647;
    return last % below;
  });
}

/**
 * The number also picks its word: 415 % 6 is 1, so the text begins with "text 415".
 */
function text(count: number): string {
  const words = ['frame', 'text', 'star', 'vector', 'group', 'line'];
  return numbers(count, 997)
    .map((number) => `${words[number % 6]} ${number}`)
    .join(' ');
}

/**
 * 97 is the code of "a", so nine different letters can occur, from "a" to "i".
 */
function letters(count: number): Uint8Array {
  return Uint8Array.from(numbers(count, 9), (number) => 97 + number);
}
