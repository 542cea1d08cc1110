/*
 * Measures how much work a text takes again after a letter is typed into it, and when nothing has
 * changed. All texts are nodes of one page and are prepared by one shared `texts`, which also
 * measures them for the layout. setAnew uses a preparation of its own instead, for the references
 * that start from nothing. The engine, the fonts and the measurer are set up before the first node
 * is made.
 */
import type { DesignNode, TextParagraph } from '#design/scene';
import { createTextEditing, installTextMeasurer, loadLayoutEngine, TextPreparation } from '#design/text';
import { createTypingHost, loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import type { Comparison } from './Comparison';

await loadLayoutEngine();
const context = loadTestFonts(await loadDrawingLibrary());
const texts = new TextPreparation(context);
installTextMeasurer((node, width) => texts.measureTextNode(node, width));

const host = createTypingHost(texts);
const { graph } = host;
const [page] = graph.getPages();
const labels = Array.from({ length: 2000 }, (_, k) => graph.createNode('TEXT', page.id, { text: `Label ${k}` }));
const { article, press } = editArticle();
const dishes = Array(60).fill('Soup of the day\nWith cream, herbs and a slice of our own bread').join('\n');
/**
 * Each dish takes 63 letters with its line breaks, so run 1 starts at 63. Its 15 letters are just
 * "Soup of the day", and the line below keeps the node's own size.
 */
const menu = typeInto({
  text: dishes,
  styleRuns: Array.from({ length: 60 }, (_, k) => ({
    start: ((dishes.length + 1) / 60) * k,
    length: 15,
    style: { fontSize: 18 },
  })),
});
const plainMenu = typeInto({ text: dishes });

export default [
  {
    what: 'type a letter into 10,000 with 200 styles and 200 list items, and set them again',
    run: () => {
      // One press already prepares the paragraph, and asking again shows what an unchanged text
      // costs on top.
      press();
      texts.preparedParagraph(article);
    },
    reference: { what: 'setting this text once from nothing', run: () => setAnew([article]) },
    goal: 1,
  },
  {
    what: 'type a letter into a menu of 60 dishes in two sizes',
    run: menu.press,
    reference: { what: 'typing it into the same text in one size', run: plainMenu.press },
    goal: 8,
  },
  {
    what: 'ask for 2,000 texts that are as they were',
    // The font is asked about first, and only a text whose font is loaded gets its paragraph.
    run: () => labels.map((label) => texts.isNodeFontLoaded(label) && texts.preparedParagraph(label)),
    reference: { what: 'setting 100 of them', run: () => setAnew(labels.slice(0, 100)) },
    goal: 1,
  },
] satisfies Comparison[];

function setAnew(nodes: readonly DesignNode[]): void {
  const fresh = new TextPreparation(context);
  for (const node of nodes) fresh.preparedParagraph(node);
  // Clears what this preparation holds, as a new one is made for each call.
  fresh.clear();
}

function editArticle() {
  const text = Array(200).fill('Forty-nine letters make one item of this long list').join('\n').slice(0, 10_000);
  // A bold run of five letters begins every 50, the last at 9,950, within the 10,000 of the text.
  const { node: article, press } = typeInto({
    text,
    styleRuns: Array.from({ length: 200 }, (_, k) => ({ start: 50 * k, length: 5, style: { fontWeight: 700 } })),
    textParagraphs: Array<TextParagraph>(200).fill({ listType: 'ORDERED', indentation: 1 }),
  });
  return { article, press };
}

/** Each press writes a letter behind the text, or takes it back. */
function typeInto(fields: Partial<DesignNode>) {
  // The given fields come last, so they win over the width and the resizing set here.
  const node = graph.createNode('TEXT', page.id, { width: 600, textAutoResize: 'HEIGHT', ...fields });
  const editing = createTextEditing(host);
  editing.startTextEditing(node.id);
  let presses = 0;
  const press = () => {
    // Odd presses insert and even ones delete, so the text is never more than one letter longer,
    // however many runs there are.
    if (++presses % 2) editing.input.insertText('x');
    else editing.input.deleteText(false);
    // Asking for the caret and the paragraph brings the setting of the text into the measured
    // time.
    editing.textEditor.getCaretRect();
    texts.preparedParagraph(node);
  };
  return { node, press };
}
