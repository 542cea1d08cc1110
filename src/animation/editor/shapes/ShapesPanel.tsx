/*
 * Lets the user narrow down the shape library by category and text, and adds the pressed shape as
 * a layer. Category and query are local state, so they are gone once the panel is closed. The list
 * is found anew at each drawing, and advice appears below the grid when it is empty. The drawing
 * tools, the packs and the import share one block, whose place depends on the query.
 */
import { FileSvgIcon } from '@phosphor-icons/react/dist/csr/FileSvg';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { useState } from 'react';
import { shapeCategories, shapeGenerators } from '#animation/document';
import { translate } from '#platform';
import { IconButton, ListRow, SelectField, ShapeGrid, ShapeTile, TextField, usePreferences } from '#platform/ui';
import { canvasTools, drawingTools } from '../canvas/tools/canvasTools';
import { useEditor } from '../useEditor';
import { findShapes, type ShapeCategory } from './findShapes';
import { ShapeIcon } from './ShapeIcon';
import styles from './ShapesPanel.module.css';
import { isForTexts } from './searchAdvice';
import { WayOfTexts } from './WayOfTexts';

/** All built-in shapes to choose from, and the tools for drawing one's own. */
export function ShapesPanel() {
  const { layers, screen, services } = useEditor();
  // Category and query apply together: with a category chosen, a query searches only there, which
  // is why the advice for an empty result names «Все».
  const [category, setCategory] = useState<ShapeCategory>('all');
  const [query, setQuery] = useState('');
  usePreferences(); // names are searched in the current language
  const shapes = findShapes(category, query);
  // Above a phone's keyboard there is room for these or for what was found.
  const tools = (
    <div className={styles.tools}>
      {drawingTools.map((tool) => {
        // `Icon` is renamed with a capital letter because JSX takes a lower-case name for a plain
        // element.
        const { name, icon: Icon, drawing } = canvasTools[tool];
        return (
          <ListRow key={tool} icon={<Icon />} note={translate(drawing?.note)} onClick={() => screen.chooseTool(tool)}>
            {translate(name)}
          </ListRow>
        );
      })}
      <ListRow icon={<PackageIcon />} onClick={() => screen.openSheet('addons')}>
        {translate('Дополнения')}
      </ListRow>
      <ListRow
        icon={<FileSvgIcon />}
        onClick={() => {
          // The sheet is closed before the import begins; the other way round, `closeSheet` could
          // close something that the import has just opened.
          screen.closeSheet();
          services.onImport();
        }}
      >
        {translate('Импорт SVG')}
      </ListRow>
    </div>
  );
  // The block of tools appears once: above the grid while the query is empty, otherwise at the
  // very end, so that the shapes found come right after the search field. The note at the top
  // counts the whole library, while the status line counts what was found. Its role lets screen
  // readers announce a new count while the user is still typing.
  return (
    <div className={styles.panel}>
      <p className={styles.note}>{translate('{count} фигур для ваших идей', { count: shapeGenerators.length })}</p>
      <div className={styles.search}>
        <TextField
          icon={<MagnifyingGlassIcon />}
          type="search"
          aria-label={translate('Найти фигуру')}
          placeholder={translate('Найти фигуру')}
          value={query}
          onChange={({ target }) => setQuery(target.value)}
        />
        {query && (
          <IconButton label={translate('Очистить поиск фигур')} onClick={() => setQuery('')}>
            <XIcon />
          </IconButton>
        )}
        <SelectField
          aria-label={translate('Категории фигур')}
          options={categories.map(({ id, name }) => ({ id, name: translate(name) }))}
          value={category}
          onChange={(id) => setCategory(id)}
        />
      </div>
      {!query && tools}
      <ShapeGrid label={translate('Фигуры')}>
        {shapes.map(({ id, name }) => (
          <ShapeTile
            key={id}
            picture={<ShapeIcon id={id} />}
            title={translate(name)}
            onClick={() => layers.addShapeLayer(id)}
          >
            {translate(name)}
          </ShapeTile>
        ))}
      </ShapeGrid>
      {!shapes.length && (
        <p>{isForTexts(query) ? <WayOfTexts /> : translate('Попробуйте другое название или выберите «Все».')}</p>
      )}
      <p role="status" className={styles.count}>
        {shapes.length ? translate('Фигуры · {v0}', { v0: shapes.length }) : translate('Ничего не найдено')}
      </p>
      {query && tools}
    </div>
  );
}

/**
 * Puts "all" before the library's own categories. The names stay untranslated here and are
 * translated at each drawing, so this list can be made once and still follow a change of language.
 */
const categories: readonly { id: ShapeCategory; name: string }[] = [{ id: 'all', name: 'Все' }, ...shapeCategories];
