/*
 * A one-field form that turns a typed name into a panel action. The caller supplies the wording,
 * the action and any further fields; the form keeps the text and runs the action on submit.
 */
import { type ReactNode, useState } from 'react';
import { Button, TextField } from '#platform/ui';
import type { CollaborationPanelAction } from '../panel/CollaborationPanelAction';
import { usePanelControls } from '../panel/usePanelControls';
import styles from './NameForm.module.css';

interface NameFormProps {
  label: string;
  /** What the button does. */
  submit: string;
  /**
   * Called on submit with the name already trimmed, so it can use what the caller's `children`
   * have chosen by then.
   */
  actionFor(name: string): CollaborationPanelAction;
  /** More to choose, between the name and the button. */
  children?: ReactNode;
}

/** Keeps something of the project under a name. */
export function NameForm({ label, submit, actionFor, children }: NameFormProps) {
  const { run, isDisabled } = usePanelControls();
  const [name, setName] = useState('');
  return (
    <form
      className={styles.form}
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault();
        run(actionFor(name.trim()), () => setName(''));
      }}
    >
      <TextField
        required
        maxLength={120}
        aria-label={label}
        placeholder={label}
        value={name}
        onChange={({ target }) => setName(target.value)}
      />
      {children}
      <Button type="submit" disabled={isDisabled || !name.trim()}>
        {submit}
      </Button>
    </form>
  );
}
