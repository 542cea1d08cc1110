/*
 * Shows the part of the history that has been loaded, narrowed by author and kind of action, with
 * the checkpoints below. Both filters work on the loaded records alone and ask the server for
 * nothing. Older records come with the button under the list, which asks for those before the
 * oldest loaded revision; the choice of authors is taken from the same records and can grow with
 * them.
 */
import { useState } from 'react';
import { translate } from '#platform';
import { Button, SelectField } from '#platform/ui';
import type { CollaborationHistoryRecord } from '../panel/CollaborationRecords';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import { AuthorLine } from '../people/AuthorLine';
import { participantName } from '../people/participantName';
import { Checkpoints } from './Checkpoints';
import styles from './HistoryTab.module.css';

type Kind = 'all' | 'edit' | 'undo';

/** What everybody did, and the states that were saved on the way. */
export function HistoryTab() {
  // `isKnown` holds back the message about an empty history while it is still unknown whether
  // there is one.
  const { history, hasMore, isKnown } = usePanel((state) => ({
    history: state.history,
    hasMore: state.historyHasMore,
    isKnown: state.isHistoryKnown,
  }));
  const { run, isDisabled } = usePanelControls();
  // The empty id is that of the option for all participants, and the filter lets everybody through
  // for it.
  const [authorId, setAuthorId] = useState('');
  const [kind, setKind] = useState<Kind>('all');
  // Keyed by id, so an author of many records is offered once; if the name differs between
  // records, the last one in the list counts. It is built from `history` and not from `shown`, or
  // choosing one author would take all others out of the field.
  const authors = new Map(history.map(({ author }) => [author.id, participantName(author)]));
  // A record has to pass both filters: with an author and "undo" chosen, that author's edits are
  // left out, and so are the undo steps of others.
  const shown = history.filter(
    (record) => (!authorId || record.author.id === authorId) && (kind === 'all' || kind === kindOf(record)),
  );
  return (
    <>
      <div className={styles.filters}>
        <SelectField
          label={translate('Автор')}
          options={[{ id: '', name: translate('Все участники') }, ...[...authors].map(([id, name]) => ({ id, name }))]}
          value={authorId}
          onChange={(chosen) => setAuthorId(chosen)}
        />
        <SelectField
          label={translate('Тип действия')}
          options={kinds.map(({ id, name }) => ({ id, name: translate(name) }))}
          value={kind}
          onChange={(chosen) => setKind(chosen)}
        />
      </div>
      {shown.length ? (
        <ol className={styles.history}>
          {shown.map((record) => (
            <li key={record.id}>
              <AuthorLine author={record.author} createdAt={record.createdAt} />
              <span>
                {labelOf(record)}
                {record.undone && ` · ${translate('Отменено')}`}
              </span>
              <small>{record.revision}</small>
            </li>
          ))}
        </ol>
      ) : (
        isKnown && <p className={styles.empty}>{translate('История пуста для выбранного фильтра.')}</p>
      )}
      {hasMore && (
        <Button
          disabled={isDisabled}
          // Everything older than the whole list, or a filter that hides the last ones would load the same again.
          onClick={() => run({ type: 'history.load', before: history.at(-1)?.revision ?? 0 })}
        >
          {translate('Загрузить предыдущие действия')}
        </Button>
      )}
      <Checkpoints />
    </>
  );
}

/** Steps back and forward carry the label of the edit that they are about. */
function labelOf({ label }: CollaborationHistoryRecord): string {
  // The prefix is translated apart from the rest: "Undo: Move" becomes the translation of "Undo: "
  // followed by that of "Move". A label without a prefix is translated as a whole.
  const step = ['Undo: ', 'Redo: '].find((prefix) => label.startsWith(prefix));
  return step ? translate(step) + translate(label.slice(step.length)) : translate(label);
}

/**
 * Goes by `undoOf` and not by the prefix that `labelOf` looks for, so the wording of a label has
 * no influence on the filter.
 */
const kindOf = ({ undoOf }: CollaborationHistoryRecord): Kind => (undoOf ? 'undo' : 'edit');

const kinds: readonly { id: Kind; name: string }[] = [
  { id: 'all', name: 'Все действия' },
  { id: 'edit', name: 'Редактирование' },
  { id: 'undo', name: 'Отмена действий' },
];
