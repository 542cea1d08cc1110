import type { ComponentProps } from 'react';
import { translate } from '#platform';
import { SelectField } from '#platform/ui';

interface PropertySelectProps<Id extends string>
  extends Pick<ComponentProps<typeof SelectField>, 'label' | 'aria-label' | 'disabled'> {
  options: readonly { id: Id; name: string; disabled?: boolean }[];
  /** undefined where the layers differ. One that isn't offered shows, too: files may bring it along. */
  value: Id | undefined;
  onChange(id: Id): void;
}

/** One of a few values of the selected layers. */
export function PropertySelect<Id extends string>({ options, value, onChange, ...rest }: PropertySelectProps<Id>) {
  const isOffered = options.some(({ id }) => id === value);
  const other =
    value === undefined ? { id: '', name: translate('Разные'), disabled: true } : { id: value, name: value || '—' };
  return (
    <SelectField
      {...rest}
      options={isOffered ? options : [other, ...options]}
      value={value ?? ''}
      onChange={(next) => {
        const chosen = options.find(({ id }) => id === next);
        if (chosen) onChange(chosen.id);
      }}
    />
  );
}
