/*
 * Turns a name and a choice of scope into a `variant.create` action. What can be kept follows the
 * selection in the panel's `context` store: without a layer a hint replaces the form, and a
 * property in use adds a second choice.
 */
import { useState } from 'react';
import { useStore } from 'zustand';
import { propertyLabel } from '#animation/timeline';
import { translate } from '#platform';
import { SelectField } from '#platform/ui';
import { usePanel } from '../panel/usePanel';
import { NameForm } from '../saved/NameForm';
import styles from './VariantsTab.module.css';

/** Keeps the selected layer, or the property that is in use, as it is now. */
export function VariantForm() {
  const { context } = usePanel();
  const { compositionId, layerId, property } = useStore(context);
  // Outlives a change of selection, so it is read together with `property`: with no property in
  // use, the choice falls back to the whole layer.
  const [isProperty, setProperty] = useState(false);
  if (!layerId)
    return <p className={styles.hint}>{translate('Выберите слой в редакторе, чтобы сохранить вариант.')}</p>;
  const options = [
    { id: 'layer', name: translate('Выбранный слой') },
    ...(property ? [{ id: 'property', name: `${translate('Выбранное свойство')} · ${propertyLabel(property)}` }] : []),
  ];
  return (
    <NameForm
      label={translate('Название варианта')}
      submit={translate('Сохранить вариант')}
      actionFor={(name) => ({
        type: 'variant.create',
        name,
        scope: { compositionId, layerId, ...(isProperty && property && { property }) },
      })}
    >
      <SelectField
        label={translate('Область варианта')}
        options={options}
        value={isProperty && property ? 'property' : 'layer'}
        onChange={(id) => setProperty(id === 'property')}
      />
    </NameForm>
  );
}
