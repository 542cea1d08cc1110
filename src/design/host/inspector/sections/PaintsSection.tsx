import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import type { GradientEdit } from '#design/editor';
import { boundPaintColors, type Paint, type Stroke } from '#design/scene';
import { translate } from '#platform';
import { IconButton, SelectField } from '#platform/ui';
import { listEdit } from '../fields/listEdit';
import { PropertyNumber } from '../fields/PropertyNumber';
import { partOf } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { GradientHandles } from '../paints/GradientHandles';
import { newSolidPaint } from '../paints/newSolidPaint';
import { PaintEditor } from '../paints/PaintEditor';
import { Section } from '../Section';
import { translated } from '../translated';

/** What the layers are filled with, the lowest first. */
export function FillsSection({ layers }: { layers: InspectedLayers }) {
  const { editor, node, fields } = layers;
  /** While letters of a text are selected, theirs. */
  const current = () =>
    editor.getTextSelectionStyle(node)?.fills ?? boundPaintColors(editor.graph, node).fills ?? node.fills;
  const list = listEdit<Paint>(
    partOf(fields, (next) => ({ fills: next })),
    current,
  );
  return (
    <Section
      title={translate('Заливки')}
      actions={
        <IconButton label={translate('Добавить заливку')} onClick={() => list.add(newSolidPaint())}>
          <PlusIcon />
        </IconButton>
      }
    >
      {current().map((fill, k) => (
        <PaintEditor
          // biome-ignore lint/suspicious/noArrayIndexKey: a fill is its place
          key={k}
          label={`${translate('Заливка')} ${k + 1}`}
          paint={fill}
          edit={list.at(k)}
          onRemove={() => list.remove(k)}
          gradientHandles={gradientHandles(layers, 'fills', k)}
        />
      ))}
    </Section>
  );
}

/** What runs along their edges. */
export function StrokesSection({ layers }: { layers: InspectedLayers }) {
  const { editor, node, fields } = layers;
  const strokes = boundPaintColors(editor.graph, node).strokes ?? node.strokes;
  const list = listEdit<Stroke>(
    partOf(fields, (next) => ({ strokes: next })),
    () => strokes,
  );
  return (
    <Section
      title={translate('Обводки')}
      count={strokes.length}
      actions={
        <IconButton label={translate('Добавить обводку')} onClick={() => list.add(newStroke())}>
          <PlusIcon />
        </IconButton>
      }
    >
      {strokes.map((stroke, k) => {
        const changed = list.at(k);
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a stroke is its place
          <div key={k} className={styles.group}>
            <PaintEditor
              label={`${translate('Обводка')} ${k + 1}`}
              paint={stroke}
              edit={changed}
              onRemove={() => list.remove(k)}
              gradientHandles={gradientHandles(layers, 'strokes', k)}
            />
            <div className={styles.pair}>
              <PropertyNumber
                label={translate('Толщина')}
                value={stroke.weight}
                min={0}
                max={1000}
                edit={partOf(changed, (weight) => ({ weight }))}
              />
              <SelectField
                aria-label={translate('Положение обводки')}
                options={translated(strokeAligns)}
                value={stroke.align}
                onChange={(align) => changed.set({ align })}
              />
            </div>
          </div>
        );
      })}
    </Section>
  );
}

/** Of one layer as a whole; selected letters have colours of their own. */
function gradientHandles({ editor, nodes, node }: InspectedLayers, paint: GradientEdit['paint'], index: number) {
  if (nodes.length > 1 || editor.state.editingTextId) return null;
  return <GradientHandles editor={editor} nodeId={node.id} paint={paint} index={index} />;
}

const strokeAligns = [
  { id: 'INSIDE', name: 'Внутри' },
  { id: 'CENTER', name: 'По центру' },
  { id: 'OUTSIDE', name: 'Снаружи' },
] as const;

const newStroke = (): Stroke => ({ ...newSolidPaint('#20222a'), weight: 2, align: 'CENTER' });
