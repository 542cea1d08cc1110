import { type DesignNode, supportsCornerRadius, type VariableType } from '#design/scene';
import { translate } from '#platform';
import { SelectField } from '#platform/ui';
import type { InspectedLayers } from '../InspectedLayers';
import { FoldedSection } from '../Section';

/** Which variables the layer follows. */
export function BindingSection({ layers: { act, editor, node } }: { layers: InspectedLayers }) {
  return (
    <FoldedSection title={translate('Связать с переменной')}>
      {() =>
        bindableFields.map(({ field, name, type, fits }) => {
          const variables = fits(node) ? editor.getVariablesByType(type) : [];
          if (!variables.length) return null;
          return (
            <SelectField
              key={field}
              label={translate(name)}
              options={[{ id: '', name: translate('Без связи') }, ...variables]}
              value={node.boundVariables[field] ?? ''}
              onChange={(id) =>
                act(() => (id ? editor.bindVariable(node.id, field, id) : editor.unbindVariable(node.id, field)))
              }
            />
          );
        })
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
    fits: (node) => supportsCornerRadius(node) && node.type !== 'VECTOR',
  },
  { field: 'opacity', name: 'Непрозрачность', type: 'FLOAT', fits: () => true },
  { field: 'text', name: 'Содержимое текста', type: 'STRING', fits: isText },
  { field: 'fontSize', name: 'Размер шрифта', type: 'FLOAT', fits: isText },
];
