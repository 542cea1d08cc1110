import { CLIPPING_NODE_TYPES, type DesignNode } from '#design/scene';
import { translate } from '#platform';
import { CheckBox, SelectField } from '#platform/ui';
import { PropertyNumber } from '../fields/PropertyNumber';
import { partOf } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { translated, withShown } from '../translated';
import { largestRadius } from './largestRadius';

/** What is needed less often about a layer's place and shape. */
export function PositionDetails({ layers }: { layers: InspectedLayers }) {
  const { act, editor, node, nodes, fields, isInContainer, isInAutoLayout } = layers;
  const { width, height, cornerRadius, independentCorners } = node;
  return (
    <>
      {isInAutoLayout && (
        <CheckBox
          checked={node.layoutPositioning === 'ABSOLUTE'}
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
        </CheckBox>
      )}
      {isInContainer && (
        <div className={styles.pair}>
          <SelectField
            aria-label={translate('Привязка X')}
            label="X"
            options={translated(horizontalConstraints)}
            value={node.horizontalConstraint}
            onChange={(horizontalConstraint) => fields.set({ horizontalConstraint })}
          />
          <SelectField
            aria-label={translate('Привязка Y')}
            label="Y"
            options={translated(verticalConstraints)}
            value={node.verticalConstraint}
            onChange={(verticalConstraint) => fields.set({ verticalConstraint })}
          />
        </div>
      )}
      <SelectField
        label={translate('Наложение')}
        options={withShown(blendModes, node.blendMode)}
        value={node.blendMode}
        onChange={(blendMode) => fields.set({ blendMode })}
      />
      {hasFourCorners.has(node.type) && (
        <CheckBox
          checked={independentCorners}
          onChange={(isOn) =>
            fields.set({
              independentCorners: isOn,
              ...(isOn && Object.fromEntries(corners.map(({ field }) => [field, cornerRadius]))),
            })
          }
        >
          {translate('Отдельные углы')}
        </CheckBox>
      )}
      {independentCorners && hasFourCorners.has(node.type) && (
        <div className={styles.pair}>
          {corners.map(({ field, name }) => (
            <PropertyNumber
              key={field}
              label={translate(name)}
              value={node[field]}
              min={0}
              max={largestRadius(node)}
              edit={partOf(fields, (radius) => ({ [field]: radius }))}
            />
          ))}
        </div>
      )}
      <CheckBox
        checked={node.targetAspectRatio !== null}
        onChange={(isOn) => fields.set({ targetAspectRatio: isOn ? { x: width, y: height } : null })}
      >
        {translate('Сохранять пропорции')}
      </CheckBox>
      {CLIPPING_NODE_TYPES.has(node.type) && (
        <CheckBox checked={node.clipsContent} onChange={(clipsContent) => fields.set({ clipsContent })}>
          {translate('Обрезать содержимое')}
        </CheckBox>
      )}
    </>
  );
}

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

const blendModes = (['NORMAL', 'MULTIPLY', 'SCREEN', 'OVERLAY', 'DARKEN', 'LIGHTEN', 'DIFFERENCE'] as const).map(
  (id) => ({ id, name: id }),
);

const corners = [
  { field: 'topLeftRadius', name: 'Сверху слева' },
  { field: 'topRightRadius', name: 'Сверху справа' },
  { field: 'bottomLeftRadius', name: 'Снизу слева' },
  { field: 'bottomRightRadius', name: 'Снизу справа' },
] as const;

const hasFourCorners: ReadonlySet<DesignNode['type']> = new Set([...CLIPPING_NODE_TYPES, 'RECTANGLE']);
