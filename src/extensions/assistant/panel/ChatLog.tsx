import { ChatCircleDotsIcon } from '@phosphor-icons/react/dist/csr/ChatCircleDots';
import { useEffect, useRef } from 'react';
import { translate } from '#platform';
import { Button, EmptyState, Spinner } from '#platform/ui';
import styles from './AiAssistantPanel.module.css';
import { useAssistant } from './useAssistant';

/** What was said so far. The newest is always in view, from its beginning. */
export function ChatLog() {
  const log = useRef<HTMLDivElement>(null);
  const { messages, pendingPrompt } = useAssistant(({ messages, pendingPrompt }) => ({ messages, pendingPrompt }));
  useEffect(() => {
    if (messages.length || pendingPrompt)
      log.current?.lastElementChild?.scrollIntoView({ block: pendingPrompt ? 'center' : 'start' });
  }, [messages, pendingPrompt]);
  return (
    <div ref={log} role="log" aria-label={translate('Чат проекта')} className={styles.log}>
      {!messages.length && !pendingPrompt && <Beginning />}
      {messages.map(({ id, role, text }) => (
        <Message key={id} isOwn={role === 'user'} text={text} />
      ))}
      {pendingPrompt && <Message isOwn text={pendingPrompt} />}
      {pendingPrompt && (
        <p className={styles.waiting}>
          <Spinner />
          {translate('Готовлю изменения…')}
        </p>
      )}
    </div>
  );
}

function Message({ isOwn = false, text }: { isOwn?: boolean; text: string }) {
  return (
    <div className={styles.message} data-own={isOwn || undefined}>
      <small>{isOwn ? translate('Вы') : 'AI'}</small>
      <p>{text}</p>
    </div>
  );
}

function Beginning() {
  const { store } = useAssistant();
  return (
    <EmptyState
      icon={<ChatCircleDotsIcon />}
      title={translate('Что анимируем?')}
      text={translate(
        'Опишите движение, слои и ключевые кадры. AI подготовит изменения — вы решаете, применять ли их.',
      )}
    >
      <div className={styles.examples}>
        {examples.map((example) => (
          <Button key={example} onClick={() => store.setState({ prompt: translate(example) })}>
            {translate(example)}
          </Button>
        ))}
      </div>
    </EmptyState>
  );
}

const examples = ['Плавно появиться за секунду', 'Создай пульсацию выделенного слоя', 'Добавь прикреплённый стикер'];
