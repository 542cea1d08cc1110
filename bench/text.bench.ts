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

export default [
  {
    what: 'type a letter into 10,000 with 200 styles and 200 list items, and set them again',
    run: () => {
      press();
      texts.preparedParagraph(article);
    },
    reference: { what: 'setting this text once from nothing', run: () => setAnew([article]) },
    goal: 1,
  },
  {
    what: 'ask for 2,000 texts that are as they were',
    run: () => labels.map((label) => texts.isNodeFontLoaded(label) && texts.preparedParagraph(label)),
    reference: { what: 'setting 100 of them', run: () => setAnew(labels.slice(0, 100)) },
    goal: 1,
  },
] satisfies Comparison[];

function setAnew(nodes: readonly DesignNode[]): void {
  const fresh = new TextPreparation(context);
  for (const node of nodes) fresh.preparedParagraph(node);
  fresh.clear();
}

function editArticle() {
  const text = Array(200).fill('Forty-nine letters make one item of this long list').join('\n').slice(0, 10_000);
  const article = graph.createNode('TEXT', page.id, {
    text,
    width: 600,
    textAutoResize: 'HEIGHT',
    styleRuns: Array.from({ length: 200 }, (_, k) => ({ start: 50 * k, length: 5, style: { fontWeight: 700 } })),
    textParagraphs: Array<TextParagraph>(200).fill({ listType: 'ORDERED', indentation: 1 }),
  });
  const editing = createTextEditing(host);
  editing.startTextEditing(article.id);
  let presses = 0;
  const press = () => {
    if (++presses % 2) editing.input.insertText('x');
    else editing.input.deleteText(false);
    editing.textEditor.getCaretRect();
  };
  return { article, press };
}
