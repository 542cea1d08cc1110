/*
 * Shows the rarer settings of position and shape: absolute placement in an auto layout,
 * constraints, blend mode, separate corners, kept proportions and clipping. Settings that suit
 * some types alone work on a narrowed set of layers, with its own reads and edits, so a mixed
 * selection still gets them. CornerFields does the same for the set it is handed. PositionSection
 * renders this part while its details are open.
 */
import { CLIPPING_NODE_TYPES, type DesignNode, getConstraints } from '#design/scene';
import { translate } from '#platform';
import { PropertyCheck } from '../fields/PropertyCheck';
import { PropertyNumber } from '../fields/PropertyNumber';
import { PropertySelect } from '../fields/PropertySelect';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { translated } from '../translated';
import { blendModes } from './blendModeChoices';
import { largestRadius } from './largestRadius';

/** What is needed less often about a layer's place and shape. */
export function PositionDetails({ layers }: { layers: InspectedLayers }) {
  const { act, editor, nodes, shared, fields, editEach, isInContainer, isInAutoLayout, arePlacedByComponents } = layers;
  // Read once, because it is both the shown value and a reason to keep an option: a layer that
  // already has a mode which is not offered still finds it in the list.
  const blendMode = shared((node) => node.blendMode);
  // A narrowed set is falsy when no layer fits, which hides its fields. Edits made through it
  // leave the other selected layers alone.
  const withCorners = layers.only(({ type }) => hasFourCorners.has(type));
  const clipping = layers.only(({ type }) => CLIPPING_NODE_TYPES.has(type));
  // Keeping proportions stores the present size of each layer as its ratio: 200 by 100 becomes x
  // 200, y 100, and switching it off stores null. For layers placed by components the auto layout
  // check is left out, while the constraint selects stay visible but disabled.
  return (
    <>
      {isInAutoLayout && !arePlacedByComponents && (
        <PropertyCheck
          value={shared(({ layoutPositioning }) => layoutPositioning === 'ABSOLUTE')}
          onChange={(isOn) =>
            act(() =>
              editor.setLayoutPositioning(
                nodes.map(({ id }) => id),
                isOn ? 'ABSOLUTE' : 'AUTO',
              ),
            )
          }
        >
          {translate('Не участвовать в автолейауте')}
        </PropertyCheck>
      )}
      {isInContainer && (
        <div className={styles.pair}>
          <PropertySelect
            aria-label={translate('Привязка X')}
            label="X"
            disabled={arePlacedByComponents}
            options={translated(horizontalConstraints)}
            value={shared((node) => getConstraints(editor.graph, node).horizontalConstraint)}
            onChange={(horizontalConstraint) => fields.set({ horizontalConstraint })}
          />
          <PropertySelect
            aria-label={translate('Привязка Y')}
            label="Y"
            disabled={arePlacedByComponents}
            options={translated(verticalConstraints)}
            value={shared((node) => getConstraints(editor.graph, node).verticalConstraint)}
            onChange={(verticalConstraint) => fields.set({ verticalConstraint })}
          />
        </div>
      )}
      <PropertySelect
        label={translate('Наложение')}
        options={translated(blendModes.filter(({ id, isOffered }) => isOffered || id === blendMode))}
        value={blendMode}
        onChange={(next) => fields.set({ blendMode: next })}
      />
      {withCorners && <CornerFields layers={withCorners} />}
      <PropertyCheck
        value={shared(({ targetAspectRatio }) => targetAspectRatio !== null)}
        onChange={
          editEach(({ width, height }, isOn: boolean) => ({ targetAspectRatio: isOn ? { x: width, y: height } : null }))
            .set
        }
      >
        {translate('Сохранять пропорции')}
      </PropertyCheck>
      {clipping && (
        <PropertyCheck
          value={clipping.shared(({ clipsContent }) => clipsContent)}
          onChange={(clipsContent) => clipping.fields.set({ clipsContent })}
        >
          {translate('Обрезать содержимое')}
        </PropertyCheck>
      )}
    </>
  );
}

/**
 * A field accepts up to the largest limit among the layers, and each layer then caps the radius at
 * its own limit. With limits of 10 and 50, typing 40 gives 10 to the first layer and 40 to the
 * second.
 */
function CornerFields({ layers: { shared, nodes, editEach } }: { layers: InspectedLayers }) {
  const areSeparate = shared(({ independentCorners }) => independentCorners);
  // Switching on copies the single radius into the four corner fields, so a layer with radius 8
  // keeps its shape and starts with four 8s. Layers whose corners are already separate keep
  // theirs. Switching off writes the flag alone and leaves the four stored radii.
  const separate = editEach(({ cornerRadius, independentCorners }, isOn: boolean) => ({
    independentCorners: isOn,
    ...(isOn && !independentCorners && Object.fromEntries(corners.map(({ field }) => [field, cornerRadius]))),
  }));
  return (
    <>
      <PropertyCheck value={areSeparate} onChange={separate.set}>
        {translate('Отдельные углы')}
      </PropertyCheck>
      {areSeparate && (
        <div className={styles.pair}>
          {corners.map(({ field, name }) => (
            <PropertyNumber
              key={field}
              label={translate(name)}
              value={shared((node) => node[field])}
              min={0}
              max={Math.max(...nodes.map(largestRadius))}
              edit={editEach((node, radius: number) => ({ [field]: Math.min(radius, largestRadius(node)) }))}
            />
          ))}
        </div>
      )}
    </>
  );
}

/**
 * The ids match those of the vertical list, but the names need a list per axis: MIN reads as left
 * here and as top there.
 */
const horizontalConstraints = [
  { id: 'MIN', name: 'Слева' },
  { id: 'MAX', name: 'Справа' },
  { id: 'STRETCH', name: 'Слева и справа' },
  { id: 'CENTER', name: 'По центру' },
  { id: 'SCALE', name: 'Масштаб' },
] as const;

const verticalConstraints = [
  { id: 'MIN', name: 'Сверху' },
  { id: 'MAX', name: 'Снизу' },
  { id: 'STRETCH', name: 'Сверху и снизу' },
  { id: 'CENTER', name: 'По центру' },
  { id: 'SCALE', name: 'Масштаб' },
] as const;

/**
 * A field name here serves as the React key, as the property read from the node and as the
 * property written, so it must be a real radius field of DesignNode.
 */
const corners = [
  { field: 'topLeftRadius', name: 'Сверху слева' },
  { field: 'topRightRadius', name: 'Сверху справа' },
  { field: 'bottomLeftRadius', name: 'Снизу слева' },
  { field: 'bottomRightRadius', name: 'Снизу справа' },
] as const;

/**
 * This decides who gets four corner fields. The single radius field in PositionSection goes by
 * supportsCornerRadius instead, so a new node type may have to be considered in both places.
 */
const hasFourCorners: ReadonlySet<DesignNode['type']> = new Set([
  ...CLIPPING_NODE_TYPES,
  'RECTANGLE',
  'ROUNDED_RECTANGLE',
]);
