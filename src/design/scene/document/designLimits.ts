/** What a design may hold, wherever it is made, pasted, opened, saved, sent or animated. */
export const designLimits = {
  /** On all pages together, with the layers that instances show. */
  layers: 10_000,
  /** How many others a layer may lie in. */
  depth: 64,
  /** The fills of a layer, its strokes and its effects, each: all are drawn anew with every edit around them. */
  looks: 50,
  /** The characters of a name. Longer ones from files are cut. */
  nameLength: 1000,
  /** What a file says of layers and variables, each in one record, and all values in these. */
  records: 10_000,
  values: 2_000_000,
  /** The longest side and the pixels of one picture, whether it is shown or drawn. */
  pictureSide: 8192,
  picturePixels: 16_000_000,
  /** The pixels of all pictures that show, and how many they may be. */
  allPicturePixels: 32_000_000,
  pictures: 2045,
  /** Of what is brought onto the canvas at once: its files, and the bytes and characters of an SVG among them. Pictures are made smaller. */
  addedFiles: 12,
  addedFileBytes: 8 * 1024 * 1024,
  svgCharacters: 4 * 1024 * 1024,
  /** Bytes of its file, packed and unpacked. */
  fileBytes: 16 * 1024 * 1024,
  unpackedBytes: 64 * 1024 * 1024,
  /** Bytes of a file that goes to the server, which needs a kilobyte for the rest of the request, and of that whole request. */
  cloudBytes: 6 * 1024 * 1024 - 1024,
  requestBytes: 8 * 1024 * 1024,
} as const;
