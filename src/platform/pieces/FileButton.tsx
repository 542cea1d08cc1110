import { type ReactNode, useRef } from 'react';
import { Button } from './Button';

interface FileButtonProps {
  /** What screen readers call the place where the file goes. */
  label: string;
  /** Endings of file names, separated by commas. */
  accept: string;
  icon: ReactNode;
  disabled?: boolean;
  isMultiple?: boolean;
  /** What was chosen is on its way. */
  busy?: boolean;
  onChoose(file: File, ...others: File[]): void;
  children: ReactNode;
}

/** A button that asks for a file, or for several. */
export function FileButton({
  label,
  accept,
  icon,
  disabled = false,
  isMultiple = false,
  busy = false,
  onChoose,
  children,
}: FileButtonProps) {
  const chooser = useRef<HTMLInputElement>(null);
  return (
    <>
      <Button icon={icon} busy={busy} disabled={disabled} onClick={() => chooser.current?.click()}>
        {children}
      </Button>
      <input
        ref={chooser}
        type="file"
        hidden
        multiple={isMultiple}
        accept={accept}
        aria-label={label}
        onChange={({ target }) => {
          const [file, ...others] = target.files ?? [];
          // The same file may be chosen again.
          target.value = '';
          if (file) onChoose(file, ...others);
        }}
      />
    </>
  );
}
