/*
 * Offers to tie properties of the inspected layers to variables. A constant table says which
 * fields can be tied, with which type of variable, and to which layers each applies. The component
 * filters that table and hands the remaining fields to `BoundVariable`, which gets the layers and
 * the field name.
 */
import { type DesignNode, supportsCornerRadius, type VariableType } from '#design/scene';
import { translate } from '#platform';
import { BoundVariable } from '../fields/BoundVariable';
import type { InspectedLayers } from '../InspectedLayers';
import { FoldedSection } from '../Section';

/** Which variables the layer follows. Those of colours stand beside them. */
export function BindingSection({ layers }: { layers: InspectedLayers }) {
  const { editor, nodes } = layers;
  // A field must fit every layer and have at least one variable of its type. For a rectangle and a
  // text together, the two text fields drop out, while width, height and opacity stay if there is
  // a FLOAT variable.
  const fields = bindableFields.filter(
    ({ type, fits }) => nodes.every(fits) && editor.getVariablesByType(type).length > 0,
  );
  // Without this, an empty fold would stand in the inspector.
  if (!fields.length) return null;
  return (
    <FoldedSection title={translate('Связать с переменной')}>
      {() =>
        fields.map(({ field, name, type }) => (
          <BoundVariable key={field} layers={layers} label={translate(name)} field={field} type={type} />
        ))
      }
    </FoldedSection>
  );
}

interface BindableField {
  field: keyof DesignNode;
  name: string;
  type: VariableType;
  fits(node: DesignNode): boolean;
}

const isText = ({ type }: DesignNode) => type === 'TEXT';

const bindableFields: readonly BindableField[] = [
  { field: 'width', name: 'Ширина', type: 'FLOAT', fits: () => true },
  { field: 'height', name: 'Высота', type: 'FLOAT', fits: () => true },
  {
    field: 'cornerRadius',
    name: 'Скругление',
    type: 'FLOAT',
    // Vectors are left out here even where `supportsCornerRadius` would let them through.
    fits: (node) => supportsCornerRadius(node) && node.type !== 'VECTOR',
  },
  { field: 'opacity', name: 'Непрозрачность', type: 'FLOAT', fits: () => true },
  { field: 'text', name: 'Содержимое текста', type: 'STRING', fits: isText },
  { field: 'fontSize', name: 'Размер шрифта', type: 'FLOAT', fits: isText },
];
