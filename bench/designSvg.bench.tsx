/*
 * Measures the way of an SVG into a design and out again. The text is built once; one import of it
 * supplies the graph for writing, and the SVG written from that graph is parsed into the tree that
 * the browser serializes for comparison.
 */
import { createSVGNodes, renderNodesToSVG } from '#design/formats';
import { SceneGraph } from '#design/scene';
import type { Comparison } from './Comparison';

/** 10,000 paths in groups of 20, as an illustration has them. */
const paths = Array.from({ length: 10_000 }, (_, k) => {
  // Adding 4096 keeps the colour at four hex digits, from 1000 to 370f. The paths stand in rows of
  // 99: path 200 begins at column 2 of row 2.
  const path = `<path fill="#${(k + 4096).toString(16)}" d="M${k % 99} ${(k / 99) | 0}l5 1 2 7-3 4c1 2 3 4 5 6z"/>`;
  // Path 0 opens the first group, path 20 closes it and opens the next; the last one is closed
  // where the text is put together.
  return k % 20 ? path : `${k ? '</g>' : ''}<g>${path}`;
});
const text = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">${paths.join('')}</g></svg>`;

const { graph, id } = importText();
const written = renderNodesToSVG(graph, [id]) ?? '';
const tree = new DOMParser().parseFromString(written, 'image/svg+xml');

function importText() {
  const graph = new SceneGraph();
  return { graph, id: createSVGNodes(graph, graph.getPages()[0].id, text)?.id ?? '' };
}

export default [
  {
    what: 'bring an SVG of 10,000 shapes into a design',
    run: importText,
    reference: { what: 'DOMParser alone', run: () => new DOMParser().parseFromString(text, 'image/svg+xml') },
    goal: 3,
    reason:
      'each path is also taken apart, made a layer and measured for its group: none of this stands out, but the browser clears away the memory of all',
  },
  {
    what: 'write these 10,000 layers as SVG',
    run: () => renderNodesToSVG(graph, [id]),
    reference: { what: 'the browser writes the same SVG', run: () => new XMLSerializer().serializeToString(tree) },
    goal: 3,
    reason:
      'each outline and the box around all are also worked out from the points of the layers, which the browser has as text, and the browser clears away the memory of that',
  },
] satisfies Comparison[];
