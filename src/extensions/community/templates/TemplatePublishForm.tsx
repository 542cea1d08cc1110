import { PaperPlaneTiltIcon } from '@phosphor-icons/react/dist/csr/PaperPlaneTilt';
import { PencilSimpleIcon } from '@phosphor-icons/react/dist/csr/PencilSimple';
import { type FormEvent, useEffect, useRef, useState } from 'react';
import type { AnimationProject } from '#animation/document';
import { PlayablePreview } from '#animation/document/ui';
import { cutName } from '#basics';
import { publishedTexts } from '#cloud';
import { failureMessage, translate } from '#platform';
import {
  Button,
  ErrorLine,
  HoldToConfirmButton,
  isReducedMotion,
  ModalDialog,
  TextArea,
  TextField,
  useAnswer,
} from '#platform/ui';
import { CommunityRulesConsent } from '../rules/CommunityRulesConsent';
import styles from './TemplatePublishForm.module.css';

/** What somebody has typed. The rest comes from what is published, or from the project. */
export interface TemplateDraft {
  title?: string;
  description?: string;
}

interface TemplatePublishFormProps {
  project: AnimationProject;
  /** Others see it only after somebody has approved it. */
  isReviewed: boolean;
  /** What was typed for this project before. */
  initial?: TemplateDraft;
  onDraft(draft: TemplateDraft): void;
  onClose(): void;
  /** Leaves the form for the editor. */
  onEdit(): void;
  /** Tells whether it waits for approval: of some authors everything does. */
  onPublish(title: string, description: string): Promise<boolean>;
}

/** The form with which a project becomes a template in the feed. */
export function TemplatePublishForm({
  project,
  isReviewed: isEverythingReviewed,
  initial,
  onDraft,
  onClose,
  onEdit,
  onPublish,
}: TemplatePublishFormProps) {
  const [typed, setTyped] = useState<TemplateDraft>(initial ?? {});
  const [isAccepted, setAccepted] = useState(false);
  const [state, setState] = useState<'open' | 'publishing' | 'published'>('open');
  const [isWaiting, setWaiting] = useState<boolean>();
  const isReviewed = isWaiting ?? isEverythingReviewed;
  const [error, setError] = useState('');
  const [isPaused, setPaused] = useState(isReducedMotion);
  const [hasPicture, setHasPicture] = useState(true);
  const form = useRef<HTMLFormElement>(null);
  const { answer: published, isWaiting: isLoading } = useAnswer(() => publishedTexts(project.id));
  // Publishing replaces both texts, so those that stand there go on, and nothing is sent before they are known.
  const draft = {
    title: published?.title || cutName(project.title, longestTitle),
    description: published?.description ?? '',
    ...typed,
  };
  const isLocked = state !== 'open';
  const hasLayers = project.layers.length > 0;
  const isAllowed = draft.title.trim() !== '' && hasLayers && isAccepted && !isLoading;

  const close = useRef(onClose);
  close.current = onClose;
  useEffect(() => {
    if (state !== 'published') return;
    const timer = setTimeout(() => close.current(), successShownMs);
    return () => clearTimeout(timer);
  }, [state]);

  function edit(change: TemplateDraft): void {
    const changed = { ...typed, ...change };
    setTyped(changed);
    onDraft(changed);
  }

  /** Rejects after it has shown the reason. */
  async function publish(): Promise<void> {
    if (isLocked || !isAllowed || !form.current?.checkValidity()) {
      setError('Проверьте название и согласие с правилами.');
      throw new Error('The form is incomplete.');
    }
    setState('publishing');
    setError('');
    try {
      setWaiting(await onPublish(draft.title.trim(), draft.description.trim()));
      setState('published');
    } catch (failure) {
      setError(failureMessage(failure));
      setState('open');
      throw failure;
    }
  }

  function submit(event: FormEvent): void {
    event.preventDefault();
    publish().catch(() => {}); // the form shows it
  }

  return (
    <ModalDialog title={translate('Опубликовать шаблон')} onClose={() => state === 'publishing' || onClose()}>
      <div className={styles.project}>
        <PlayablePreview
          project={project}
          plays={!isPaused}
          isHeld={isLocked}
          onToggle={() => setPaused(!isPaused)}
          onFailure={() => setHasPicture(false)}
        />
        <p>{`${project.width} × ${project.height} · ${project.duration} ${translate('сек')}`}</p>
        <Button icon={<PencilSimpleIcon />} disabled={isLocked} onClick={onEdit}>
          {translate('Открыть в редакторе')}
        </Button>
      </div>
      {!hasLayers && <ErrorLine text={translate('Сначала добавьте фигуру или изображение в редакторе.')} />}
      {!hasPicture && (
        <p role="status">
          {translate('Проект рисуется слишком долго: в ленте вместо него будет значок. Упростите рисунок.')}
        </p>
      )}
      <form ref={form} className={styles.form} onSubmit={submit}>
        <TextField
          label={translate('Название шаблона')}
          required
          maxLength={longestTitle}
          autoComplete="off"
          disabled={isLocked}
          value={draft.title}
          onChange={({ target }) => edit({ title: target.value })}
        />
        <TextArea
          label={translate('Как использовать')}
          note={`${draft.description.length} / 1000 · ${translate('необязательно')}`}
          rows={3}
          maxLength={1000}
          placeholder={translate('Что можно заменить: текст, цвет, картинку…')}
          disabled={isLocked}
          value={draft.description}
          onChange={({ target }) => edit({ description: target.value })}
        />
        <p>
          {translate(
            'Слои и ключи сохранятся. У каждого участника будет своя редактируемая копия; ваш исходник останется у вас.',
          )}
        </p>
        {published?.title && (
          <p role="status">
            {translate(
              'Проект уже опубликован как «{title}». Новая публикация заменит эту, также у тех, кто её сохранил.',
              {
                title: published.title,
              },
            )}
          </p>
        )}
        <CommunityRulesConsent
          accepted={isAccepted}
          isReviewed={isReviewed}
          disabled={isLocked}
          onChange={setAccepted}
        />
        {error && <ErrorLine text={translate(error)} />}
        <p className={styles.end}>
          {translate(isReviewed ? 'После одобрения шаблон появится в ленте.' : 'Шаблон сразу появится в ленте.')}
        </p>
        <Button kind="quiet" type="submit" disabled={isLocked || !isAllowed}>
          {translate('Отправить без удержания')}
        </Button>
        <HoldToConfirmButton
          label={translate(error ? 'Повторить публикацию' : 'Удерживайте для отправки')}
          pendingLabel={translate('Отправляем шаблон…')}
          successLabel={translate(isReviewed ? 'Шаблон отправлен на проверку' : 'Шаблон опубликован')}
          retryLabel={translate('Повторить публикацию')}
          hint={translate('Для подтверждения удерживайте кнопку 1,2 секунды.')}
          cancelLabel={translate('Отпустите, чтобы отменить')}
          icon={<PaperPlaneTiltIcon weight="bold" />}
          disabled={isLocked || !isAllowed}
          confirmed={state === 'published'}
          onConfirm={publish}
        />
      </form>
    </ModalDialog>
  );
}

const longestTitle = 100;

/** How long the button shows its success before the form closes. */
const successShownMs = 1700;
