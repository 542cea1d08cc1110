import type { VariableType } from '#design/scene';
import { translate } from '#platform';
import type { InspectedLayers } from '../InspectedLayers';
import { PropertySelect } from './PropertySelect';

interface BoundVariableProps {
  layers: InspectedLayers;
  label: string;
  /** What follows the variable, such as "width" or "fills/0/color". */
  field: string;
  type: VariableType;
}

/** The variable that a value of the selected layers follows; nothing in a design without fitting ones. */
export function BoundVariable({ layers: { act, editor, nodes, shared }, label, field, type }: BoundVariableProps) {
  const variables = editor.getVariablesByType(type);
  if (!variables.length) return null;
  return (
    <PropertySelect
      label={label}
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
  );
}
