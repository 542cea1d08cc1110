import { type ShapeOfKind, type ShapeOutline, shapesByCategory } from './shapesByCategory';

export const shapeCategories = [
  { id: 'basic', name: 'Основные' },
  { id: 'polygons', name: 'Многоугольники' },
  { id: 'arrows', name: 'Стрелки' },
  { id: 'symbols', name: 'Символы' },
  { id: 'curves', name: 'Линии' },
  { id: 'badges', name: 'Звёзды и цветы' },
] as const;

/** A ready shape. Its name is shown in the user's language; a search looks at the name, the id and the keywords. */
export type LibraryShape = {
  id: string;
  name: string;
  category: (typeof shapeCategories)[number]['id'];
  /** Words with spaces between. */
  keywords: string;
} & (ShapeOfKind | ShapeOutline);

export const shapeGenerators: readonly LibraryShape[] = shapeCategories.flatMap(({ id: category }) =>
  shapesByCategory[category].map(([id, name, form]) => ({ id, name, category, keywords: '', ...form })),
);
