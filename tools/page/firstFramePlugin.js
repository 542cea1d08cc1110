/**
 * Lets the browser draw nothing of the page before its script has chosen the colours. Whoever works in the dark would see a white frame.
 * @returns {import('vite').Plugin}
 */
export function firstFramePlugin() {
  return {
    name: 'first-frame',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler: (html) => html.replace('<script type="module"', '$& blocking="render"'),
    },
  };
}
