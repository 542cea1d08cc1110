import { translate } from '#platform';

/** Reasons in the user's language, one line for all that differ only in the layers that they begin with. */
export function groupReasons(reasons: readonly string[]): string[] {
  const groups = new Map<string, { text: string; others: number }>();
  for (const text of reasons) {
    const reason = text.replace(/^(?:(?:«.*?»|“.*?”)(?:: )?)+/s, '');
    const group = groups.get(reason);
    if (group) group.others++;
    else groups.set(reason, { text, others: 0 });
  }
  return Array.from(groups.values(), ({ text, others }) =>
    others ? `${translate(text)} ${translate('(и ещё {count})', { count: others })}` : translate(text),
  );
}
