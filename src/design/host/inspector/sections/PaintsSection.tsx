/*
 * Shows the fills and the strokes of the inspected layers as lists of paints that are edited
 * together. Both sections give `inspectList` ways to read, change and compare paints, then draw a
 * `PaintEditor` for each entry, with gradient handles and a variable where these apply. Paints are
 * read with the colours of their variables filled in, and changes start from those same paints.
 * Texts are the special case: their letters can have fills of their own, and while letters are
 * selected only these are edited.
 */
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { isDeepEqual } from '#basics';
import type { Editor } from '#design/editor';
import type { GradientEdit } from '#design/render';
import { boundPaintColors, type DesignNode, type Paint, type Stroke } from '#design/scene';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { BoundVariable } from '../fields/BoundVariable';
import { inspectList } from '../fields/inspectList';
import { PropertyNumber } from '../fields/PropertyNumber';
import { PropertySelect } from '../fields/PropertySelect';
import { partOf } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { letterStyles } from '../letterStyles';
import { GradientHandles } from '../paints/GradientHandles';
import { newSolidPaint } from '../paints/newSolidPaint';
import { PaintEditor } from '../paints/PaintEditor';
import { Section } from '../Section';
import { sharedValue } from '../sharedValue';
import { translated } from '../translated';

interface PaintsSectionProps {
  layers: InspectedLayers;
  /** An opened gradient has its handles on the canvas, in the place of the layer's own. */
  hasHandles: boolean;
}

/** What the layers are filled with, the lowest first. */
export function FillsSection({ layers, hasHandles }: PaintsSectionProps) {
  const { editor } = layers;
  // A text can give several lists, one for each style of its letters, so even a single layer may
  // end up with mixed fills.
  const list = inspectList<Paint>(layers, {
    listsOf: (node) => fillsOf(editor, node),
    changesFor(node, change) {
      // With letters selected, the change starts from their fills and nothing is said about style
      // runs. The branch below would change all the letters.
      const selected = editor.getTextSelectionStyle(node)?.fills;
      if (selected) return { fills: change(selected) };
      // When the whole text changes, letters with fills of their own keep what doesn't change of them.
      const styleRuns = node.styleRuns.map((run) =>
        run.style.fills ? { ...run, style: { ...run.style, fills: change(run.style.fills) } } : run,
      );
      // The change is applied to the layer's fills and to each run separately, so each starts from
      // its own paints. Runs without fills pass through untouched, and a text without runs gets no
      // `styleRuns` in the result.
      const fills = change(shownPaints(editor, node, 'fills'));
      return { fills, ...(styleRuns.length && { styleRuns }) };
    },
    // Selected letters are compared strictly, so two different solid colours among them count as
    // mixed. For whole layers the looser comparison allows different colours in one entry.
    isAlike: (a, b) => (editor.getTextSelectionStyle(layers.node) ? isDeepEqual(a, b) : areAlike(a, b)),
  });
  return (
    <Section
      title={translate('Заливки')}
      actions={
        <IconButton label={translate('Добавить заливку')} onClick={() => list.add(newSolidPaint())}>
          <PlusIcon />
        </IconButton>
      }
    >
      {!list.entries && <p className={styles.note}>{translate('Нажмите +, чтобы заменить смешанные заливки')}</p>}
      {list.entries?.map((fills, k) => (
        <PaintEditor
          // biome-ignore lint/suspicious/noArrayIndexKey: a fill is its place
          key={k}
          label={`${translate('Заливка')} ${k + 1}`}
          layerId={layers.node.id}
          paints={fills}
          edit={list.at(k)}
          onRemove={() => list.remove(k)}
          gradientHandles={hasHandles && gradientHandles(layers, 'fills', k)}
          variable={colorVariable(layers, 'fills', k)}
          isForLetters={editor.getTextSelectionStyle(layers.node) !== null}
        />
      ))}
    </Section>
  );
}

/** What runs along their edges. */
export function StrokesSection({ layers, hasHandles }: PaintsSectionProps) {
  const { editor } = layers;
  const list = inspectList<Stroke>(layers, {
    listsOf: (node) => [shownPaints(editor, node, 'strokes')],
    // Reads the strokes just as `listsOf` does, so that a place in the shown list is the same
    // place in the changed one.
    changesFor: (node, change) => ({ strokes: change(shownPaints(editor, node, 'strokes')) }),
    isAlike: areAlike,
  });
  return (
    <Section
      title={translate('Обводки')}
      {...(list.entries && { count: list.entries.length })}
      actions={
        <IconButton label={translate('Добавить обводку')} onClick={() => list.add(newStroke())}>
          <PlusIcon />
        </IconButton>
      }
    >
      {!list.entries && <p className={styles.note}>{translate('Нажмите +, чтобы заменить смешанные обводки')}</p>}
      {list.entries?.map((strokes, k) => {
        // The paint, its weight and its alignment are parts of one stroke, so all three controls
        // share the edit for this place.
        const changed = list.at(k);
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a stroke is its place
          <div key={k} className={styles.group}>
            <PaintEditor
              label={`${translate('Обводка')} ${k + 1}`}
              layerId={layers.node.id}
              paints={strokes}
              edit={changed}
              onRemove={() => list.remove(k)}
              gradientHandles={hasHandles && gradientHandles(layers, 'strokes', k)}
              variable={colorVariable(layers, 'strokes', k)}
            />
            <div className={styles.pair}>
              <PropertyNumber
                label={translate('Толщина')}
                value={sharedValue(strokes, ({ weight }) => weight)}
                min={0}
                max={1000}
                edit={partOf(changed, (weight) => ({ weight }))}
              />
              <PropertySelect
                aria-label={translate('Положение обводки')}
                options={translated(strokeAligns)}
                value={sharedValue(strokes, ({ align }) => align)}
                onChange={(align) => changed.set({ align })}
              />
            </div>
          </div>
        );
      })}
    </Section>
  );
}

/** With the colours of the variables that they follow. */
function shownPaints<List extends 'fills' | 'strokes'>({ graph }: Editor, node: DesignNode, list: List) {
  // Falls back to the layer's own list only if there is none with variables. An empty list is kept
  // as it is.
  return boundPaintColors(graph, node)[list] ?? node[list];
}

/** Letters of a text can have fills of their own. */
function fillsOf(editor: Editor, node: DesignNode): (readonly Paint[])[] {
  const fills = shownPaints(editor, node, 'fills');
  if (node.type !== 'TEXT') return [fills];
  // Letters without fills of their own are recognized by holding the very same array as the layer,
  // and these get the variable colours. The comparison is by identity: a copy with equal paints
  // would count as their own and be shown without them.
  return letterStyles(editor, node).map((style) => (style.fills === node.fills ? fills : style.fills));
}

/** Solid colours may differ. Other paints are only hidden or made paler together. */
function areAlike(a: Paint, b: Paint): boolean {
  // Taking these two from the first paint into the second cancels them out of the comparison.
  const { opacity, visible } = a;
  // Red and blue are alike, and so are two equal gradients at opacity 0.5 and 1; a solid colour
  // and a gradient are not. For strokes that aren't solid, weight and alignment count as well, so
  // equal gradients with weights 1 and 2 are mixed, while solid ones share an entry.
  return a.type === b.type && (a.type === 'SOLID' || isDeepEqual(a, { ...b, opacity, visible }));
}

/** The handles for the gradient of one layer as a whole; selected letters have colours of their own. */
function gradientHandles({ editor, nodes, node }: InspectedLayers, paint: GradientEdit['paint'], index: number) {
  // While a text is being edited there are no handles at all, even if no letters are selected.
  if (nodes.length > 1 || editor.state.editingTextId) return null;
  return <GradientHandles editor={editor} nodeId={node.id} paint={paint} index={index} />;
}

/** Selected letters follow none. */
function colorVariable(layers: InspectedLayers, list: 'fills' | 'strokes', index: number) {
  // The variable is addressed by the place of the paint: the second stroke has the field
  // `strokes/1/color`. During the editing of a text the choice is left out.
  if (layers.editor.state.editingTextId) return null;
  return (
    <BoundVariable layers={layers} label={translate('Переменная')} field={`${list}/${index}/color`} type="COLOR" />
  );
}

const strokeAligns = [
  { id: 'INSIDE', name: 'Внутри' },
  { id: 'CENTER', name: 'По центру' },
  { id: 'OUTSIDE', name: 'Снаружи' },
] as const;

/**
 * A function, so that each added stroke is an object of its own. It starts 2 wide, centred on the
 * edge.
 */
const newStroke = (): Stroke => ({ ...newSolidPaint('#20222a'), weight: 2, align: 'CENTER' });
