/** The studio's hidden file inputs. */
export type FileChooser = 'project' | 'sticker' | 'addon' | 'figma';

/** The endings of the files that each of them offers, for its `accept`. */
export const chosenFiles: Readonly<Record<FileChooser, string>> = {
  project: '.svg,.json,.tgs,.aep,.fig,.png,.jpg,.jpeg,.webp,.mp4,.mov,.webm',
  sticker: '.tgs',
  addon: '.vuxplugin.json,.json',
  figma: '.vuxfigma.json,.vuxkit.json,.json',
};
