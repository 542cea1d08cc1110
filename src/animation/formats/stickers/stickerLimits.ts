/** What Telegram takes for an animated sticker, and what its apps then show. */
export const stickerLimits = {
  side: 512,
  fps: 60,
  /** Seconds. */
  duration: 3,
  /** Bytes of the file. */
  bytes: 65_536,
  /** Bytes of the animation in it: above this no app shows it, above half of it older ones don't. */
  unpackedBytes: 2 * 1024 * 1024,
} as const;
