/**
 * Has the browser let go of pictures that nobody shows any more. It does so only when it tidies up after scripts, whose memory
 * a film's thousands of pictures hardly fill, so that they would take gigabytes. Large buffers count as such memory at once;
 * since nothing is written into them, they take none of the device's. Call the result with the length of each picture's markup.
 */
export function createPictureTidier(): (length: number) => void {
  let loaded = 0;
  /** Buffers that are dropped at once would be tidied up alone. */
  let held: ArrayBuffer[] = [];
  return (length) => {
    loaded += length;
    if (loaded < mostMarkup) return;
    loaded = 0;
    held = [];
    try {
      while (held.length < 4) held.push(new ArrayBuffer(128 * 1024 * 1024));
    } catch {
      // Where there is no room for them, the browser tidies up by itself.
    }
  };
}

/** Characters of pictures that may wait to be let go. */
const mostMarkup = 1_000_000;
