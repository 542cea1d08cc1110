/*
 * Builds JPEG, PNG and WebP files part by part, once with notes and once as they should look
 * without them, and compares what `withoutPictureNotes` makes of the first with the second. The
 * small builders work out lengths and checksums, so that a case lists only its parts. Further
 * tables cover odd files, whose first valid turn must win, and files that must come back as the
 * same object. The last test bounds the time for files of very many parts.
 */
import { expect, test } from 'vitest';
import { crc32 } from '../bytes/crc32';
import { joinBytes } from '../bytes/joinBytes';
import { pngChunk } from './pngNotes';
import { readImageHeader } from './readImageHeader';
import { withoutPictureNotes } from './withoutPictureNotes';

type Part = Uint8Array | string;

/**
 * Text becomes one byte a letter, so `\xff` in a string is the byte 255, not two bytes of UTF-8.
 */
const bytesOf = (...parts: (Part | number[])[]) =>
  joinBytes(
    parts.map((part) =>
      typeof part === 'string' ? Uint8Array.from(part, (letter) => letter.charCodeAt(0)) : Uint8Array.from(part),
    ),
  );

const place = 'taken at 52.5163, 13.3777 in Berlin';

/** As phones write them, lowest byte first: the photo is turned a quarter, and where it was taken. */
const exif = (turn: number) =>
  bytesOf(
    'II*\0',
    [8, 0, 0, 0, 2, 0, 0x0f, 1, 2, 0, 9, 0, 0, 0, 38, 0, 0, 0, 0x12, 1, 3, 0, 1, 0, 0, 0, turn, 0, 0, 0],
    place,
  );
/**
 * What should be left of a turn of 6: highest byte first, a list of one entry, and four zeros that
 * end it. It is written out here so that the code isn't compared with itself.
 */
const turnAlone = bytesOf('MM\0*\0\0\0\b\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06\0\0\0\0\0\0');

/**
 * The length has its highest byte first and counts itself but not the marker: 5 bytes of content
 * give 7.
 */
const segment = (marker: number, ...content: Part[]) => {
  const bytes = bytesOf(...content);
  return bytesOf([0xff, marker, (bytes.length + 2) >> 8, (bytes.length + 2) & 255], bytes);
};
const chunk = (name: string, ...content: Part[]) => {
  const bytes = bytesOf(...content);
  return pngChunk(name, bytes.length, (data) => bytes.forEach((byte, k) => void data.setUint8(k, byte)));
};
/**
 * Only the lowest byte of the length is filled in, so content must stay below 256 bytes. An odd
 * one gets a zero behind it that its length doesn't count.
 */
const webpChunk = (name: string, ...content: Part[]) => {
  const bytes = bytesOf(...content);
  return bytesOf(name, [bytes.length, 0, 0, 0], bytes, bytes.length % 2 ? [0] : []);
};
/**
 * The length covers the four letters of `WEBP` and the chunks, but not the 8 bytes before them.
 */
const webp = (...chunks: Uint8Array[]) => {
  const bytes = bytesOf(...chunks);
  return bytesOf('RIFF', [(bytes.length + 4) & 255, (bytes.length + 4) >> 8, 0, 0], 'WEBP', bytes);
};

/**
 * Exactly the 18 bytes that are kept of such a segment, so it stays unchanged.
 */
const jfif = segment(0xe0, 'JFIF\0', '\x01\x01\0\0\x01\0\x01\0\0');
const profile = segment(0xe2, 'ICC_PROFILE\0', 'colours');
const frame = segment(0xc2, '\b\0\x03\0\x05\x01\x01\x11\0');
/**
 * Among the pixels stand 0xff with a zero and 0xff with 0xd3, neither of which may be taken for
 * the next segment.
 */
const scan = bytesOf(segment(0xda, '\x01\x01\0\0\0\0'), [1, 0xff, 0, 0xff, 0xd3, 0xff, 0, 7]);
const end = bytesOf([0xff, 0xd9]);
/**
 * The second has the same marker as the colour profile, so only the name inside can tell which of
 * them goes.
 */
const jpegNotes = [
  segment(0xe1, 'http://ns.adobe.com/xap/1.0/\0', place),
  segment(0xe2, 'MPF\0', place),
  segment(0xed, 'Photoshop 3.0\0', place),
  segment(0xfe, place),
];
/**
 * The profile stands between two scans to show that colours are kept there, too.
 */
const jpeg = (...segments: Uint8Array[]) => bytesOf([0xff, 0xd8], ...segments, frame, scan, profile, scan, end);

const [size, pixels, last] = [
  chunk('IHDR', '\0\0\0\x05\0\0\0\x03\b\x02\0\0\0'),
  chunk('IDAT', 'pixels'),
  chunk('IEND'),
];
/**
 * Its small first letter marks it as dispensable, yet it must stay, since it changes how the
 * pixels look.
 */
const colors = chunk('iCCP', 'colours');
const png = (...chunks: Uint8Array[]) => bytesOf('\x89PNG\r\n\x1a\n', size, ...chunks, last);

/**
 * The sides are stored as one less, so 4 and 2 mean 5 by 3. Of the flags, 8 announces a turn and 4
 * the XMP notes: 0x2c becomes 0x20 without both, and 0x28 where the turn stays.
 */
const webpHead = (flags: number) => webpChunk('VP8X', bytesOf([flags, 0, 0, 0, 4, 0, 0, 2, 0, 0]));
const webpRest = [webpChunk('ICCP', 'colours'), webpChunk('VP8 ', 'pixels!')];

test.each<[string, Uint8Array, Uint8Array]>([
  ['JPEG', bytesOf(jpeg(jfif, segment(0xe1, 'Exif\0\0', exif(1)), ...jpegNotes), 'ftypmp42', place), jpeg(jfif)],
  ['JPEG that breaks off', jpeg(jfif, ...jpegNotes).subarray(0, -2), jpeg(jfif).subarray(0, -2)],
  ['turned JPEG', jpeg(segment(0xe1, 'Exif\0\0', exif(6)), ...jpegNotes), jpeg(segment(0xe1, 'Exif\0\0', turnAlone))],
  [
    'PNG',
    bytesOf(png(colors, chunk('tEXt', place), pixels, chunk('iTXt', place), chunk('eXIf', exif(1))), place),
    png(colors, pixels),
  ],
  ['turned PNG', png(chunk('eXIf', exif(6)), pixels), png(chunk('eXIf', turnAlone), pixels)],
  [
    'WebP',
    webp(webpHead(0x2c), ...webpRest, webpChunk('EXIF', exif(1)), webpChunk('XMP ', place)),
    webp(webpHead(0x20), ...webpRest),
  ],
  [
    'turned WebP',
    webp(webpHead(0x2c), ...webpRest, webpChunk('EXIF', 'Exif\0\0', exif(6)), webpChunk('XMP ', place)),
    webp(webpHead(0x28), ...webpRest, webpChunk('EXIF', turnAlone)),
  ],
])('a %s loses what tells where it was taken, and nothing else', (_, noted, plain) => {
  expect(withoutPictureNotes(noted)).toEqual(plain);
  expect(readImageHeader(plain)).toMatchObject({ width: 5, height: 3 });
  // A turn that is already alone is replaced by one of the same length. Nothing gets shorter, so
  // the picture itself comes back, not a copy.
  expect(withoutPictureNotes(plain)).toBe(plain);
});

const camera = (turn: number, name = 'Exif\0\0') => segment(0xe1, name, exif(turn));
const turnedJpeg = jpeg(segment(0xe1, 'Exif\0\0', turnAlone));
/**
 * With its checksum overwritten this turn doesn't count, and the next one may still be read.
 */
const wrongSum = chunk('eXIf', exif(6)).fill(0, -4);

/** Among its pixels stands what looks like a long note. */
const damagedJpeg = (...notes: Uint8Array[]) => bytesOf(jpeg(...notes).subarray(0, -2), [0xff, 0xe5, 64, 0, 1, 2], end);
/**
 * The stated length still counts the three bytes cut off. Taking notes out lowers it by their size
 * alone, so both files keep the same gap.
 */
const brokenWebp = (...notes: Uint8Array[]) => webp(...notes, ...webpRest).subarray(0, -3);

/** Every browser reads them so. */
test.each<[string, Uint8Array, Uint8Array]>([
  ['JPEG whose first camera says nothing of a turn', jpeg(camera(1), camera(6)), jpeg()],
  ['JPEG with a second turn', jpeg(camera(6), camera(3)), turnedJpeg],
  ['JPEG whose turn has another name', jpeg(camera(3, 'Exifer'), camera(6)), turnedJpeg],
  ['JPEG whose turn follows the pixels', bytesOf(jpeg().subarray(0, -2), camera(6), end), jpeg()],
  ['JPEG with stray bytes behind its notes', jpeg(segment(0xfe, place), bytesOf(place)), jpeg()],
  ['JPEG with stray bytes behind what stays', jpeg(jfif, bytesOf(place)), jpeg(jfif)],
  ['JPEG with more in what stays', jpeg(segment(0xe0, jfif.subarray(4), place)), jpeg(jfif)],
  [
    'PNG whose first turn is damaged',
    png(wrongSum, chunk('eXIf', exif(6)), pixels),
    png(chunk('eXIf', turnAlone), pixels),
  ],
  ['PNG whose turn stands where a JPEG has it', png(chunk('eXIf', 'Exif\0\0', exif(6)), pixels), png(pixels)],
  ['JPEG with a damaged pixel', damagedJpeg(segment(0xfe, place)), damagedJpeg()],
  ['WebP that breaks off', brokenWebp(webpChunk('XMP ', place)), brokenWebp()],
  ['WebP with a byte behind its end', bytesOf(webp(...webpRest, webpChunk('XMP ', place)), [0]), webp(...webpRest)],
  ['WebP with a picture behind its end', bytesOf(webp(...webpRest), webpChunk('VP8 ', place)), webp(...webpRest)],
])('a %s keeps its look and tells no place', (_, odd, plain) => expect(withoutPictureNotes(odd)).toEqual(plain));

// `toBe` asks for the same object: where nothing is taken out, no copy may be handed back.
test.each([
  ['another format', bytesOf('GIF89a', place)],
  ['a PNG that breaks off', png(pixels).subarray(0, 50)],
  ['a JPEG that breaks off', jpeg().subarray(0, 30)],
  ['a JPEG of fill bytes alone', new Uint8Array(99).fill(0xff).with(1, 0xd8)],
  ['no bytes', new Uint8Array()],
])('%s stays', (_, bytes) => expect(withoutPictureNotes(bytes)).toBe(bytes));

// A part is two pieces, so 500,000 of them make a million. In the JPEG and the PNG one piece goes
// and the other stays, which makes the kept bytes move in as many small steps as possible.
test.each([
  ['JPEG', bytesOf([0xff, 0xd8]), bytesOf([0xff, 0xe1, 0, 2, 0xff, 0xdd, 0, 2])],
  ['PNG', bytesOf('\x89PNG\r\n\x1a\n'), bytesOf('\0\0\0\0IDAT\0\0\0\0\0\0\0\0tEXt\0\0\0\0')],
  ['WebP', bytesOf('RIFF\0\0\0\0WEBP'), bytesOf('VP8 \0\0\0\0XMP \0\0\0\0')],
])('a %s of a million parts, which nobody photographs, is read about as fast as its checksum', (_, start, part) => {
  const picture = new Uint8Array(start.length + 500_000 * part.length);
  picture.set(start);
  for (let k = start.length; k < picture.length; k += part.length) picture.set(part, k);
  const timeOf = (work: () => void) => {
    const begin = performance.now();
    work();
    return performance.now() - begin;
  };
  // The checksum also reads each byte once, so the ratio hardly depends on how fast the machine
  // is.
  const ratios = Array.from({ length: 5 }, () => {
    const reference = timeOf(() => crc32(picture));
    return timeOf(() => withoutPictureNotes(picture)) / reference;
  });
  // The best of five runs counts, so that a pause in one of them doesn't fail the test. Work that
  // grew with the square of the parts would be far above 10 in all five.
  expect(Math.min(...ratios)).toBeLessThan(10);
});
