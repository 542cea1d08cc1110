/*
 * Serves two kinds of selection and renders nothing for others: one made up wholly of instances,
 * or one single component or component set. For instances, each property definition that they
 * share becomes a control, and its type decides between a text field, a check box and a list. A
 * control writes a new value to all selected instances within one recorded step. For a set,
 * buttons select its children and zoom to them; a set and a component both offer to add a variant.
 */
import type { ComponentPropertyDefinition } from '#design/scene';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { PropertyCheck } from '../fields/PropertyCheck';
import { PropertySelect } from '../fields/PropertySelect';
import { TypedText } from '../fields/TypedText';
import type { InspectedLayers } from '../InspectedLayers';
import { Section } from '../Section';

/** The variants of a component, and what an instance chose among them. */
export function VariantsSection({ layers }: { layers: InspectedLayers }) {
  const { act, editor, node, nodes } = layers;
  if (nodes.every(({ type }) => type === 'INSTANCE')) {
    const [first, ...others] = nodes.map(({ id }) => editor.getInstanceComponentPropertyDefinitions(id));
    // The first instance gives the definitions and their order. One stays only if every other
    // instance has a definition with the same id; with a single instance, only the type counts.
    const definitions = first.filter(
      ({ id, type }) =>
        (type === 'VARIANT' || type === 'TEXT' || type === 'BOOLEAN') &&
        others.every((each) => each.some((definition) => definition.id === id)),
    );
    if (!definitions.length) return null;
    return (
      <Section title={translate('Варианты компонента')}>
        {definitions.map((definition) => (
          <InstanceProperty key={definition.id + node.id} layers={layers} definition={definition} />
        ))}
      </Section>
    );
  }
  if (nodes.length > 1 || (node.type !== 'COMPONENT' && node.type !== 'COMPONENT_SET')) return null;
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

function InstanceProperty({ layers: { act, editor, nodes, shared }, definition }: InstancePropertyProps) {
  const { id, name, type } = definition;
  const value = shared((node) => editor.getInstanceComponentPropertyValue(node.id, definition));
  const label = type === 'VARIANT' ? 'Switch variant' : `Change ${name}`;
  // The loop runs inside one `recordStep`, so a change to several instances is recorded under one
  // label, not once per instance.
  const chooseWith = (choose: (instanceId: string, next: string) => void) => (next: string) =>
    act(() =>
      editor.recordStep(label, () => {
        for (const node of nodes) choose(node.id, next);
      }),
    );
  const choose = chooseWith((instanceId, next) => editor.setInstanceComponentProperty(instanceId, id, next));
  if (type === 'TEXT') return <TypedText label={name} value={value} maxLength={20_000} onChange={choose} />;
  // An undefined value is passed on as it is: compared with 'true', it would look switched off.
  if (type === 'BOOLEAN')
    return (
      <PropertyCheck value={value === undefined ? value : value === 'true'} onChange={(isOn) => choose(String(isOn))}>
        {name}
      </PropertyCheck>
    );
  // One list per instance. The first supplies the options, and an option is enabled only if every
  // list has it as available.
  const options = nodes.map((node) => editor.getVariantOptionAvailability(node.id, name));
  return (
    <PropertySelect
      label={name}
      options={options[0].map((option) => ({
        id: option.value,
        name: option.value,
        disabled: !options.every((each) => each.some((other) => other.value === option.value && other.available)),
      }))}
      value={value}
      onChange={chooseWith((instanceId, next) => {
        // The error ends the loop, so instances after the refused one aren't switched.
        const { kind } = editor.switchInstanceVariant(instanceId, name, next);
        if (kind === 'invalid' || kind === 'unavailable') throw new Error('Такое сочетание вариантов недоступно.');
      })}
    />
  );
}
