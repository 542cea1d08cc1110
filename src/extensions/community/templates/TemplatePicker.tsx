import { DeviceMobileIcon } from '@phosphor-icons/react/dist/csr/DeviceMobile';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { SquareIcon } from '@phosphor-icons/react/dist/csr/Square';
import { StickerIcon } from '@phosphor-icons/react/dist/csr/Sticker';
import { useRef, useState } from 'react';
import { type ProjectFormat, type ProjectSummary, projectFormats } from '#animation/document';
import { ProjectTile, type ReadProject, useProjectContent } from '#animation/document/ui';
import { textMatches } from '#basics';
import { translate } from '#platform';
import { ModalDialog, TextField, useIsNear } from '#platform/ui';
import styles from './TemplatePicker.module.css';

interface TemplatePickerProps {
  /** The account's own projects. */
  projects: readonly ProjectSummary[];
  read: ReadProject;
  onClose(): void;
  onChoose(project: ProjectSummary): void;
  onNew(format: ProjectFormat): void;
}

/** Lets the user begin a new template, or choose a project that becomes one. */
export function TemplatePicker({ projects, read, onClose, onChoose, onNew }: TemplatePickerProps) {
  const [searchText, setSearchText] = useState('');
  const found = projects.filter(({ title }) => textMatches(String(title), searchText));
  return (
    <ModalDialog wide title={translate('Создать шаблон')} onClose={onClose}>
      <p>{translate('Начните новую анимацию или поделитесь готовым проектом.')}</p>
      <section className={styles.section}>
        <h3>{translate('Новая анимация')}</h3>
        <div className={styles.formats}>
          {formats.map(({ id, name, Icon }) => (
            <button key={id} type="button" className={styles.format} onClick={() => onNew(id)}>
              <Icon />
              <b>{translate(name)}</b>
              <small>{`${projectFormats[id].width} × ${projectFormats[id].height}`}</small>
            </button>
          ))}
        </div>
      </section>
      <section className={styles.section}>
        <h3>{translate('Выберите проект')}</h3>
        {projects.length > 0 && (
          <TextField
            type="search"
            icon={<MagnifyingGlassIcon />}
            aria-label={translate('Найти свой проект')}
            placeholder={translate('Найти свой проект')}
            value={searchText}
            onChange={({ target }) => setSearchText(target.value)}
          />
        )}
        <div className={styles.projects}>
          {found.map((project) => (
            <ProjectChoice key={project.id} project={project} read={read} onChoose={onChoose} />
          ))}
        </div>
        {found.length === 0 && (
          <p className={styles.empty}>
            {translate(
              projects.length
                ? 'Проекты не найдены'
                : 'Пока нет проектов. Выберите формат выше и создайте свою анимацию.',
            )}
          </p>
        )}
      </section>
    </ModalDialog>
  );
}

/** One of the user's projects. Only those that can nearly be seen are drawn. */
function ProjectChoice({
  project,
  read,
  onChoose,
}: Pick<TemplatePickerProps, 'read' | 'onChoose'> & { project: ProjectSummary }) {
  const choice = useRef<HTMLButtonElement>(null);
  const shown = useProjectContent(project, useIsNear(choice), read);
  const { title, duration, layerCount } = project;
  return (
    <button ref={choice} type="button" className={styles.project} onClick={() => onChoose(project)}>
      <ProjectTile project={shown} />
      <b>{title}</b>
      <small>{`${duration} ${translate('сек')} · ${translate('Слои: {count}', { count: layerCount })}`}</small>
    </button>
  );
}

const formats: readonly { id: ProjectFormat; name: string; Icon: typeof StickerIcon }[] = [
  { id: 'sticker', name: 'Стикер', Icon: StickerIcon },
  { id: 'post', name: 'Пост', Icon: SquareIcon },
  { id: 'story', name: 'История', Icon: DeviceMobileIcon },
];
