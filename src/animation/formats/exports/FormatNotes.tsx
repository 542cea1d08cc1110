import { CheckCircleIcon } from '@phosphor-icons/react/dist/csr/CheckCircle';
import { WarningCircleIcon } from '@phosphor-icons/react/dist/csr/WarningCircle';
import { translate } from '#platform';
import { Details, ErrorLine, ProgressBar, Spinner } from '#platform/ui';
import { groupReasons } from '../groupReasons';
import type { FormatCheck } from './checks/FormatCheck';
import styles from './FormatNotes.module.css';

interface FormatNotesProps {
  /** Null while the format is being looked at. */
  check: FormatCheck | null;
  /** How far its outlines have come; 0 when it needs none. */
  checkProgress: number;
  checkingText: string;
}

/** What people should know about the chosen format before they export. */
export function FormatNotes({ check, checkProgress, checkingText }: FormatNotesProps) {
  const isCounting = !check && checkProgress > 0 && checkProgress < 1;
  // A line without a title is an alert, which speaks for itself.
  const isAlert = !!check?.errors?.length && !check.title;
  return (
    <>
      {isCounting && <ProgressBar text={translate(checkingText)} share={checkProgress} />}
      {/* It stays, since people who hear the page are told only what changes in it. */}
      <div className={styles.notes} role={isAlert ? undefined : 'status'}>
        {check ? (
          <CheckResult {...check} />
        ) : (
          !isCounting && (
            <p className={styles.waiting}>
              <Spinner /> {translate(checkingText)}
            </p>
          )
        )}
      </div>
    </>
  );
}

function CheckResult({ canExport, title, facts = [], errors = [], warnings = [] }: FormatCheck) {
  const reasons = groupReasons(errors);
  const showReason = (text: string) => (title ? <p key={text}>{text}</p> : <ErrorLine key={text} text={text} />);
  return (
    <>
      {title && (
        <h3 className={canExport ? styles.fine : styles.faulty}>
          {canExport ? <CheckCircleIcon weight="fill" /> : <WarningCircleIcon weight="fill" />}
          {translate(title)}
        </h3>
      )}
      {facts.map(({ text, values }) => (
        <p key={text}>{translate(text, values)}</p>
      ))}
      {reasons.slice(0, mostReasons).map(showReason)}
      {reasons.length > mostReasons && (
        <Details title={translate('Другие причины: {count}', { count: reasons.length - mostReasons })}>
          {reasons.slice(mostReasons).map(showReason)}
        </Details>
      )}
      {warnings.map((text) => (
        <p key={text} className={styles.warning}>
          {translate(text)}
        </p>
      ))}
    </>
  );
}

/** The formats below should stay in sight. */
const mostReasons = 3;
