import { type DesignNode, supportsCornerRadius, type VariableType } from '#design/scene';
import { translate } from '#platform';
import { PropertySelect } from '../fields/PropertySelect';
import type { InspectedLayers } from '../InspectedLayers';
import { FoldedSection } from '../Section';

/** Which variables the layer follows. */
export function BindingSection({ layers }: { layers: InspectedLayers }) {
  const { act, editor, nodes, shared } = layers;
  const ownFields = bindableFields.filter(({ fits }) => nodes.every(fits));
  const [colors, ...others] = nodes.map(paintColors);
  const sameColors = colors.filter(({ field }) => others.every((each) => each.some((color) => color.field === field)));
  const fields = [...ownFields.map((field) => ({ ...field, name: translate(field.name) })), ...sameColors]
    .map((field) => ({ ...field, variables: editor.getVariablesByType(field.type) }))
    .filter(({ variables }) => variables.length);
  if (!fields.length) return null;
  return (
    <FoldedSection title={translate('Связать с переменной')}>
      {() =>
        fields.map(({ field, name, variables }) => (
          <PropertySelect
            key={field}
            label={name}
            options={[{ id: '', name: translate('Без связи') }, ...variables]}
            value={shared(({ boundVariables }) => boundVariables[field] ?? '')}
            onChange={(id) =>
              act(() =>
                editor.recordStep(id ? 'Bind variable' : 'Unbind variable', () => {
                  for (const node of nodes)
                    if (id) editor.bindVariable(node.id, field, id);
                    else editor.unbindVariable(node.id, field);
                }),
              )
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
