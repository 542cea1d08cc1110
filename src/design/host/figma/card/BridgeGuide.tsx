/*
 * Shows one of the `bridgeGuides` in a wide dialog: an introduction, numbered steps, a note, and
 * at the foot the actions that the caller passes as children. The guides hold source texts, which
 * are translated here with each drawing.
 */
import type { ReactNode } from 'react';
import { translate } from '#platform';
import { DialogActions, ModalDialog } from '#platform/ui';
import { type BridgeGuideName, bridgeGuides } from './bridgeGuides';
import styles from './FigmaBridgeCard.module.css';

interface BridgeGuideProps {
  name: BridgeGuideName;
  onClose(): void;
  /** What the steps need. */
  children: ReactNode;
}

/** A guide to bringing one's own things into the studio. */
export function BridgeGuide({ name, onClose, children }: BridgeGuideProps) {
  // Each step is a pair of heading and text. The heading is also the React key, so headings within
  // one guide must differ.
  const { title, about, steps, note } = bridgeGuides[name];
  return (
    <ModalDialog wide title={translate(title)} onClose={onClose}>
      <p className={styles.text}>{translate(about)}</p>
      <ol className={styles.steps}>
        {steps.map(([step, text]) => (
          <li key={step}>
            <b>{translate(step)}</b>
            <p className={styles.text}>{translate(text)}</p>
          </li>
        ))}
      </ol>
      <p className={styles.note}>{translate(note)}</p>
      <DialogActions>{children}</DialogActions>
    </ModalDialog>
  );
}
