/*
 * Lists the issues of an import as rows, with a line above for those that found no room. Labels
 * come from the translations: a row first tries one for the issue's code together with its
 * property, then one for the code alone, then a general phrase.
 */
import { InfoIcon } from '@phosphor-icons/react/dist/csr/Info';
import { WarningCircleIcon } from '@phosphor-icons/react/dist/csr/WarningCircle';
import { translate } from '#platform';
import { Details } from '#platform/ui';
import type { AepImportIssue } from '../issues/AepImportIssue';
import styles from './AepIssueList.module.css';
import { isError } from './createAepImport';

/**
 * Limits the rows on screen, not the report: with 250 issues the heading says 250, 100 rows
 * appear, and the saved report holds all 250.
 */
const mostShown = 100;

/** What can't come over, or only nearly, thing by thing. */
export function AepIssueList({ issues, omitted }: { issues: readonly AepImportIssue[]; omitted: number }) {
  return (
    <>
      {omitted > 0 && <p>{`${issueLabel('diagnostics-truncated')} · ${omitted}`}</p>}
      {issues.length > 0 && (
        <section className={styles.section} aria-label={translate('Отчёт совместимости')}>
          <h3>{`${translate('Отчёт совместимости')} · ${issues.length}`}</h3>
          <ul>
            {issues.slice(0, mostShown).map((issue) => (
              <AepIssue key={JSON.stringify(issue)} issue={issue} />
            ))}
          </ul>
          {issues.length > mostShown && <p>{translate('Полный список сохранится в скачанном отчёте.')}</p>}
        </section>
      )}
    </>
  );
}

/**
 * Names that are absent or empty drop out of the place, so it reads "Main / Layer", "Main" or
 * nothing. The raw property is shown only when no label was found for that exact property, as the
 * label would already cover it.
 */
function AepIssue({ issue }: { issue: AepImportIssue }) {
  const { code, compositionId, layerId, compositionName, layerName, property } = issue;
  const place = [compositionName, layerName].filter(Boolean).join(' / ');
  const exactLabel = property && knownLabel(`${code}.${property}`);
  return (
    <li className={isError(issue) ? styles.error : styles.warning}>
      {isError(issue) ? <WarningCircleIcon size={16} weight="fill" /> : <InfoIcon size={16} />}
      <div>
        <small>{translate(isError(issue) ? 'Требует поддержки' : 'Особенность переноса')}</small>
        <strong>{exactLabel || issueLabel(code)}</strong>
        {place && <span>{place}</span>}
        {property && !exactLabel && <code>{property}</code>}
        <Details title={translate('Технические подробности')}>
          <code>{`${code} · ${compositionId ?? '—'} / ${layerId ?? '—'}`}</code>
        </Details>
      </div>
    </li>
  );
}

function issueLabel(code: string): string {
  return knownLabel(code) ?? translate('Особенность исходного проекта');
}

/**
 * Relies on translate giving back the key itself when it has no text for it; undefined then lets
 * the callers fall back.
 */
function knownLabel(name: string): string | undefined {
  const key = `ae.issue.${name}`;
  const label = translate(key);
  return label === key ? undefined : label;
}
