/*
 * Loads the user's publication figures and shows the totals, the day counting began and a section
 * for each publication. `StatisticsSheet` owns the request and its waiting, failure and refresh
 * states; `Statistics` lays out a finished answer; `Figures` draws one row of labelled numbers for
 * both the totals and the single publications. Dates and numbers are formatted by the language in
 * the user's preferences.
 */
import { type CreatorAnalytics, getCreatorAnalytics } from '#cloud';
import { getPreferences, localeTags, translate } from '#platform';
import { Button, ErrorLine, ModalDialog, Spinner, useAnswer } from '#platform/ui';
import { publicationKindLabel, publicationStatusLabel } from './publicationLabels';
import styles from './StatisticsSheet.module.css';

/** How often the user's publications were looked at, taken into use and saved. */
export function StatisticsSheet({ onClose }: { onClose(): void }) {
  const { answer, error, isWaiting, askAgain } = useAnswer(getCreatorAnalytics);
  // Waiting is shown in one of two places. With no answer yet it is the status line; with one in
  // hand the figures stay and only the refresh button looks busy. A failure is drawn above the
  // figures and doesn't replace them.
  return (
    <ModalDialog wide title={translate('Статистика публикаций')} onClose={onClose}>
      {isWaiting && !answer && (
        <p role="status" className={styles.waiting}>
          <Spinner />
          {translate('Загружаем статистику')}
        </p>
      )}
      {error && <ErrorLine text={translate(error)} />}
      {answer && <Statistics {...answer} />}
      <Button className={styles.again} busy={isWaiting && answer !== undefined} disabled={isWaiting} onClick={askAgain}>
        {translate('Обновить')}
      </Button>
    </ModalDialog>
  );
}

/**
 * Receives the server's answer spread out as props, so these names have to be the answer's own
 * field names.
 */
function Statistics({ totals, items, measurementStartedAt }: CreatorAnalytics) {
  // The day is that of the user's own time zone: a start at midnight UTC falls on the previous day
  // west of Greenwich.
  const start = new Date(measurementStartedAt).toLocaleDateString(localeTag());
  // `...values` collects what is left of an item once its id, kind, title and status are taken
  // out, and `Figures` picks its three numbers from that. The key joins kind and id, so a work and
  // a kit with the same id don't clash.
  return (
    <>
      <Figures className={styles.totals} names={['views', 'installs', 'saves', 'publications']} values={totals} />
      <p className={styles.note}>
        {translate(
          'Считаем открытия и добавления только у тех, кто включил в настройках «Помогать авторам статистикой». Ваши действия не увеличивают собственные показатели.',
        )}{' '}
        {translate('Статистика собирается с')} {start}.
      </p>
      {items.map(({ id, kind, title, status, ...values }) => (
        <section key={`${kind}:${id}`} className={styles.publication}>
          <h3>{title}</h3>
          <small>{`${publicationKindLabel(kind)} · ${publicationStatusLabel(status)}`}</small>
          <Figures className={styles.figures} names={['views', 'installs', 'saves']} values={values} />
        </section>
      ))}
      {items.length === 0 && (
        <div className={styles.empty}>
          <h3>{translate('Здесь появится история ваших публикаций')}</h3>
          <p>{translate('Поделитесь работой, плагином, дополнением или UI Kit в комьюнити.')}</p>
        </div>
      )}
    </>
  );
}

/**
 * The keys double as the type of the names that `Figures` accepts, so a new figure needs its label
 * here first. The texts are translated when drawn.
 */
const figureLabels = {
  views: 'Просмотры',
  installs: 'Установки и копии',
  saves: 'Сохранения',
  publications: 'Публикации',
};

/**
 * `Name` ties both props together: asking for a figure that `values` has no number for doesn't
 * compile.
 */
interface FiguresProps<Name extends keyof typeof figureLabels> {
  names: readonly Name[];
  values: Record<Name, number>;
  className?: string | undefined;
}

/**
 * Draws the figures in the order of `names`, whatever else `values` holds. Numbers are grouped as
 * the language does it, so 12345 reads "12,345" in English.
 */
function Figures<Name extends keyof typeof figureLabels>({ names, values, className }: FiguresProps<Name>) {
  return (
    <dl className={className}>
      {names.map((name) => (
        <div key={name}>
          <dt>{translate(figureLabels[name])}</dt>
          <dd>{values[name].toLocaleString(localeTag())}</dd>
        </div>
      ))}
    </dl>
  );
}

/**
 * Read at each formatting and not kept, so the next drawing follows a changed language.
 */
function localeTag(): string {
  return localeTags[getPreferences().language];
}
