import { type DesignNode, supportsCornerRadius, type VariableType } from '#design/scene';
import { translate } from '#platform';
import { SelectField } from '#platform/ui';
import type { InspectedLayers } from '../InspectedLayers';
import { FoldedSection } from '../Section';

/** Which variables the layer follows. */
export function BindingSection({ layers: { act, editor, node } }: { layers: InspectedLayers }) {
  const ownFields = bindableFields.filter(({ fits }) => fits(node));
  const fields = [...ownFields.map((field) => ({ ...field, name: translate(field.name) })), ...paintColors(node)]
    .map((field) => ({ ...field, variables: editor.getVariablesByType(field.type) }))
    .filter(({ variables }) => variables.length);
  if (!fields.length) return null;
  return (
    <FoldedSection title={translate('Связать с переменной')}>
      {() =>
        fields.map(({ field, name, variables }) => (
          <SelectField
            key={field}
            label={name}
            options={[{ id: '', name: translate('Без связи') }, ...variables]}
            value={node.boundVariables[field] ?? ''}
            onChange={(id) =>
              act(() => (id ? editor.bindVariable(node.id, field, id) : editor.unbindVariable(node.id, field)))
            }
          />
        ))
      }
    </FoldedSection>
  );
}

/** The colours of fills and strokes, numbered as their editors are. */
function paintColors({ fills, strokes }: DesignNode) {
  const lists = { fills: [fills, 'Заливка'], strokes: [strokes, 'Обводка'] } as const;
  return Object.entries(lists).flatMap(([list, [paints, name]]) =>
    paints.flatMap(({ type }, k) =>
      type === 'SOLID'
        ? { field: `${list}/${k}/color`, name: `${translate(name)} ${k + 1}`, type: 'COLOR' as const }
        : [],
    ),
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
