import { createProject } from '#animation/document';
import { importSvg } from '#animation/formats';
import type { Comparison } from './Comparison';

/** As much as one SVG may hold: 9,900 paths with 200,000 points in 2 MB, too many for layers, so that both ways of reading are taken. */
const paths = Array.from({ length: 9900 }, (_, k) => {
  const corners = Array.from({ length: 19 }, (_, corner) => `l${(corner * 7 + k) % 9} ${(corner * 5) % 7}`);
  return `<path fill="#${(k + 4096).toString(16)}" d="M${k % 99} ${(k / 99) | 0}${corners.join('')}z${' '.repeat(60)}"/>`;
});
const text = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">${paths.join('')}</svg>`;
const project = createProject();

export default [
  {
    what: `import the largest SVG (${(text.length / 1e6).toFixed(1)} MB)`,
    run: () => importSvg(text, project),
    reference: { what: 'DOMParser alone', run: () => new DOMParser().parseFromString(text, 'image/svg+xml') },
    goal: 5,
  },
] satisfies Comparison[];
