import { translate } from '#platform';

/** What kind of publication it is, in the user's language. */
export function publicationKindLabel(kind: string): string {
  return translate(kinds.get(kind) ?? kind);
}

/** How far a publication has come, in the user's language. */
export function publicationStatusLabel(status: string): string {
  return translate(statuses.get(status) ?? status);
}

const kinds = new Map([
  ['work', 'Работа'],
  ['kit', 'UI Kit'],
  ['extension', 'Плагин'],
  ['addon', 'Дополнение'],
]);

const statuses = new Map([
  ['pending', 'На проверке'],
  ['approved', 'Опубликовано'],
  ['rejected', 'Отклонено'],
]);
