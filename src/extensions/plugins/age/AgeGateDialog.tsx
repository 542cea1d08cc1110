import { useState } from 'react';
import { translate } from '#platform';
import { Button, DialogActions, ErrorLine, ModalDialog, SelectField } from '#platform/ui';
import { type AgeGroup, type AgePolicy, ageGroups, requiredAge } from './AgePolicy';
import { ageGateTexts } from './ageGateTexts';
import { declaredAge, setDeclaredAge } from './declaredAge';

interface AgeGateDialogProps {
  /** What applies to the plugin that somebody wants to use. */
  policy: AgePolicy;
  onChoose(age: AgeGroup): void;
  onCancel(): void;
  /** No plugin waits: the user only changes the group. */
  isEditing?: boolean;
}

/** Asks for the user's age group. One that is too young for the plugin can be named, too. */
export function AgeGateDialog({ policy, onChoose, onCancel, isEditing = false }: AgeGateDialogProps) {
  const [age, setAge] = useState<AgeGroup | 0>(declaredAge() ?? 0);
  const groups = ageGroups.map((group) => ({ id: group, name: `${group}+` }));

  function confirm(): void {
    if (!age) return;
    setDeclaredAge(age);
    onChoose(age);
  }

  return (
    <ModalDialog title={translate(ageGateTexts.title)} onClose={onCancel}>
      {!isEditing && (
        <p>
          <b>{requiredAge(policy)}</b>
        </p>
      )}
      {!isEditing && !policy.classified && <p>{translate(ageGateTexts.unknown)}</p>}
      <p>{translate(ageGateTexts.note)}</p>
      <SelectField<AgeGroup | 0>
        label={translate(ageGateTexts.choose)}
        options={age ? groups : [{ id: 0, name: '—' }, ...groups]}
        value={age}
        onChange={setAge}
      />
      {!isEditing && age !== 0 && age < policy.minimumAge && <ErrorLine text={translate(ageGateTexts.denied)} />}
      <DialogActions>
        <Button onClick={onCancel}>{translate(ageGateTexts.cancel)}</Button>
        <Button kind="main" disabled={!age} onClick={confirm}>
          {translate(ageGateTexts.confirm)}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}
