/*
 * Edits the layout fields of the inspected frames, or offers to wrap layers that aren't frames.
 * The component narrows down in steps: other kinds of layers get just the wrap button, frames
 * without one common direction get the direction choice, and the rest get alignment, gaps and
 * paddings, with sizes and wrapping behind a toggle. Values are read through `shared`, and most
 * are written through `fields`. Two changes take another way: a new direction goes through the
 * editor's `arrangeInLine`, and wrapping is worked out layer by layer.
 */
import { ArrowsHorizontalIcon } from '@phosphor-icons/react/dist/csr/ArrowsHorizontal';
import { ArrowsVerticalIcon } from '@phosphor-icons/react/dist/csr/ArrowsVertical';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { SquareIcon } from '@phosphor-icons/react/dist/csr/Square';
import { type DesignNode, getSlotEditContext, type NodeChanges } from '#design/scene';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { areNeighbours, areSeveralNeighbours } from '../../commands/DesignCommand';
import { IconChoice } from '../fields/IconChoice';
import { PropertyNumber } from '../fields/PropertyNumber';
import { PropertySelect } from '../fields/PropertySelect';
import { partOf } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { Section } from '../Section';
import { translated } from '../translated';
import { useOpenPart } from '../useOpenPart';
import { AlignDots } from './AlignDots';

/** How a frame lays out what it holds. */
export function AutoLayoutSection({ layers }: { layers: InspectedLayers }) {
  const { act, editor, nodes, fields, shared } = layers;
  // This hook has to stay above the early returns below, since React needs the same hooks in the
  // same order at each render.
  const [hasDetails, toggleDetails] = useOpenPart(translate('Автолейаут'));
  const layoutMode = shared((node) => node.layoutMode);
  const wrap = (
    <Button disabled={!areNeighbours(editor)} onClick={() => act((editor) => void editor.wrapInAutoLayout())}>
      {translate('Обернуть в автолейаут')}
    </Button>
  );
  // A single layer of another type, such as a text among frames, is enough to leave nothing but
  // the wrap button, because the fields below are meant for all the layers at once.
  if (!nodes.every(({ type }) => type === 'FRAME' || type === 'COMPONENT' || type === 'INSTANCE'))
    return <Section title={translate('Автолейаут')}>{wrap}</Section>;

  /** Cards become a list. Their directions say only how each of them lays out what it holds. */
  const wrapSeveral = areSeveralNeighbours(editor) && wrap;

  /** Components decide what lies in a row or a column in their instances. */
  const isDecided = nodes.some(({ parentId }) => getSlotEditContext(editor.graph, parentId ?? '').kind === 'locked');
  // False when a component decides, and React draws nothing for false, so the places below can use
  // it without asking again.
  const direction = !isDecided && (
    <IconChoice
      label={translate('Направление')}
      options={directions.map(({ id, name, icon }) => ({ id, name: translate(name), icon }))}
      value={layoutMode}
      onChange={(next) => {
        // Turning the layout off is a plain field change. A row or a column is instead arranged by
        // the editor, which gets the ids of all the inspected layers in one call within one `act`.
        if (next === 'NONE') fields.set({ layoutMode: next });
        else
          act((editor) =>
            editor.arrangeInLine(
              nodes.map(({ id }) => id),
              next,
            ),
          );
      }}
    />
  );
  // An undefined mode ends here just as NONE does. If neither the direction nor the wrap button is
  // to be shown, the whole expression is false and not even the title of the section appears.
  if (!layoutMode || layoutMode === 'NONE')
    return (
      (direction || wrapSeveral) && (
        <Section title={translate('Автолейаут')}>
          {direction}
          {wrapSeveral}
        </Section>
      )
    );

  // From here on there is a common row or column. `partOf` turns the number of a field into a
  // change of the node, so 8 in the gap field becomes `{ itemSpacing: 8 }`. The gap between rows
  // is offered only while every layer wraps. The choice of wrapping goes through `editEach`,
  // because its result depends on what each layer had before.
  return (
    <Section
      title={translate('Автолейаут')}
      actions={
        <IconButton
          label={translate('Размеры и перенос')}
          active={hasDetails}
          aria-expanded={hasDetails}
          onClick={toggleDetails}
        >
          <SlidersHorizontalIcon />
        </IconButton>
      }
    >
      <div className={styles.layout}>
        <AlignDots layers={layers} />
        {direction}
        <PropertyNumber
          label={translate('Расстояние')}
          value={shared(({ itemSpacing }) => itemSpacing)}
          min={0}
          edit={partOf(fields, (itemSpacing) => ({ itemSpacing }))}
        />
      </div>
      <div className={styles.pair}>
        {paddings.map(({ field, name }) => (
          <PropertyNumber
            key={field}
            label={translate(name)}
            value={shared((node) => node[field])}
            min={0}
            edit={partOf(fields, (padding) => ({ [field]: padding }))}
          />
        ))}
      </div>
      {hasDetails && (
        <>
          <PropertySelect
            label={translate('Выравнивание')}
            options={translated(primaryAligns)}
            value={shared(({ primaryAxisAlign }) => primaryAxisAlign)}
            onChange={(primaryAxisAlign) => fields.set({ primaryAxisAlign })}
          />
          <PropertySelect
            label={translate('Поперечная ось')}
            options={translated(counterAligns)}
            value={shared(({ counterAxisAlign }) => counterAxisAlign)}
            onChange={(counterAxisAlign) => fields.set({ counterAxisAlign })}
          />
          <PropertySelect
            label={translate('Размер по основной оси')}
            options={translated(sizings)}
            value={shared(({ primaryAxisSizing }) => primaryAxisSizing)}
            onChange={(primaryAxisSizing) => fields.set({ primaryAxisSizing })}
          />
          <PropertySelect
            label={translate('Размер по поперечной оси')}
            options={translated(sizings)}
            value={shared(({ counterAxisSizing }) => counterAxisSizing)}
            onChange={(counterAxisSizing) => fields.set({ counterAxisSizing })}
          />
          <PropertySelect
            label={translate('Перенос')}
            options={translated(wraps)}
            value={shared(({ layoutWrap }) => layoutWrap)}
            onChange={layers.editEach(wrapChange).set}
          />
          {nodes.every(({ layoutWrap }) => layoutWrap === 'WRAP') && (
            <PropertyNumber
              label={translate('Между рядами')}
              value={shared(({ counterAxisSpacing }) => counterAxisSpacing)}
              min={0}
              edit={partOf(fields, (counterAxisSpacing) => ({ counterAxisSpacing }))}
            />
          )}
        </>
      )}
      {wrapSeveral}
    </Section>
  );
}

/** Rows begin as far from each other as the layers in them, unless somebody has set that before. */
function wrapChange(node: DesignNode, layoutWrap: DesignNode['layoutWrap']): NodeChanges {
  // The other gap is read before the change, so the decision rests on what the layer had when the
  // choice was made.
  const { itemSpacing, counterAxisSpacing } = node;
  // A gap of 0 counts as not set. With an item gap of 16 and a row gap of 0, turning wrapping on
  // gives a row gap of 16; a row gap of 8 would stay 8. Choosing WRAP again for a layer that wraps
  // already changes no gap, so a 0 entered by hand afterwards survives. Turning wrapping off
  // leaves the row gap as it is.
  const isNew = layoutWrap === 'WRAP' && node.layoutWrap !== 'WRAP' && !counterAxisSpacing;
  // An item gap below zero, such as -10, gives 0, which is also the least that the field for the
  // row gap takes.
  return { layoutWrap, ...(isNew && { counterAxisSpacing: Math.max(0, itemSpacing) }) };
}

/**
 * The ids are the values of `layoutMode` itself, and NONE is the one that the change handler
 * treats apart. Names are translated while rendering, not here.
 */
const directions = [
  { id: 'NONE', name: 'Свободно', icon: <SquareIcon /> },
  { id: 'HORIZONTAL', name: 'Горизонтально', icon: <ArrowsHorizontalIcon /> },
  { id: 'VERTICAL', name: 'Вертикально', icon: <ArrowsVerticalIcon /> },
] as const;

/**
 * Each field name serves for reading, for writing as a computed key, and as the React key. An
 * entry added here must therefore name a field of the node that holds a number.
 */
const paddings = [
  { field: 'paddingTop', name: 'Отступ сверху' },
  { field: 'paddingRight', name: 'Отступ справа' },
  { field: 'paddingBottom', name: 'Отступ снизу' },
  { field: 'paddingLeft', name: 'Отступ слева' },
] as const;

/**
 * The three places that both axes have in common; each list below adds the one value that belongs
 * to its axis alone.
 */
const ends = [
  { id: 'MIN', name: 'В начале' },
  { id: 'CENTER', name: 'По центру' },
  { id: 'MAX', name: 'В конце' },
] as const;

/**
 * The dots can't bring SPACE_BETWEEN about, they only keep it, so this list is where it is chosen.
 */
const primaryAligns = [...ends, { id: 'SPACE_BETWEEN', name: 'Между элементами' }] as const;
/**
 * STRETCH likewise has no dot of its own. Picking a dot replaces it, and this list brings it back.
 */
const counterAligns = [...ends, { id: 'STRETCH', name: 'Растянуть' }] as const;

/**
 * Used for both axes, whose sizes are chosen independently of each other.
 */
const sizings = [
  { id: 'FIXED', name: 'Фиксированный' },
  { id: 'HUG', name: 'По содержимому' },
] as const;

/**
 * WRAP is the value that `wrapChange` and the condition for the row gap look for.
 */
const wraps = [
  { id: 'NO_WRAP', name: 'Без переноса' },
  { id: 'WRAP', name: 'С переносом' },
] as const;
