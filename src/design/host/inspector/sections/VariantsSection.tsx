import type { ComponentPropertyDefinition } from '#design/scene';
import { translate } from '#platform';
import { Button, CheckBox, SelectField } from '#platform/ui';
import { TypedText } from '../fields/TypedText';
import type { InspectedLayers } from '../InspectedLayers';
import { Section } from '../Section';

/** The variants of a component, and what an instance chose among them. */
export function VariantsSection({ layers }: { layers: InspectedLayers }) {
  const { act, editor, node } = layers;
  if (node.type === 'INSTANCE') {
    const definitions = editor
      .getInstanceComponentPropertyDefinitions(node.id)
      .filter(({ type }) => type === 'VARIANT' || type === 'TEXT' || type === 'BOOLEAN');
    if (!definitions.length) return null;
    return (
      <Section title={translate('Варианты компонента')}>
        {definitions.map((definition) => (
          <InstanceProperty key={definition.id + node.id} layers={layers} definition={definition} />
        ))}
      </Section>
    );
  }
  return (
    <Section title={translate('Варианты компонента')}>
      {node.type === 'COMPONENT_SET' &&
        editor.getChildren(node.id).map(({ id, name }) => (
          <Button
            key={id}
            onClick={() =>
              act(() => {
                editor.select([id]);
                editor.zoomToSelection();
              })
            }
          >
            {name}
          </Button>
        ))}
      <Button onClick={() => act(() => void editor.addVariant(node.id))}>{translate('Добавить вариант')}</Button>
    </Section>
  );
}

interface InstancePropertyProps {
  layers: InspectedLayers;
  definition: ComponentPropertyDefinition;
}

function InstanceProperty({ layers: { act, editor, node }, definition }: InstancePropertyProps) {
  const { id, name, type } = definition;
  const value = editor.getInstanceComponentPropertyValue(node.id, definition);
  const choose = (next: string) => act(() => editor.setInstanceComponentProperty(node.id, id, next));
  if (type === 'TEXT') return <TypedText label={name} value={value} maxLength={20_000} onChange={choose} />;
  if (type === 'BOOLEAN')
    return (
      <CheckBox checked={value === 'true'} onChange={(isOn) => choose(String(isOn))}>
        {name}
      </CheckBox>
    );
  const options = editor.getVariantOptionAvailability(node.id, name);
  return (
    <SelectField
      label={name}
      options={options.map((option) => ({ id: option.value, name: option.value, disabled: !option.available }))}
      value={value}
      onChange={(next) =>
        act(() => {
          const { kind } = editor.switchInstanceVariant(node.id, name, next);
          if (kind === 'invalid' || kind === 'unavailable') throw new Error('Такое сочетание вариантов недоступно.');
        })
      }
    />
  );
}
