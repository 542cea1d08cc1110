import { WarningCircleIcon } from '@phosphor-icons/react/dist/csr/WarningCircle';
import { useEffect, useRef } from 'react';
import styles from './ProgressBar.module.css';

/** What went wrong, beside its cause. It comes into view where a low window would hide it. */
export function ErrorLine({ text }: { text: string }) {
  const line = useRef<HTMLParagraphElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text is as new as the first
  useEffect(() => {
    line.current?.scrollIntoView({ block: 'nearest' });
  }, [text]);
  return (
    <p ref={line} role="alert" className={styles.error}>
      <WarningCircleIcon size={16} weight="fill" />
      {text}
    </p>
  );
}
