/** The formats that most projects have, and in which templates are published. */
export const projectFormats = {
  sticker: { width: 512, height: 512, duration: 3, fps: 60, transparent: true },
  post: { width: 1080, height: 1080, duration: 5, fps: 30, transparent: false },
  story: { width: 1080, height: 1920, duration: 5, fps: 30, transparent: false },
} as const;

export type ProjectFormat = keyof typeof projectFormats;
