/** The token of an invitation, which people paste alone or as the whole link, also with a bracket or a comma of the message behind it. */
export function invitationToken(invitation: string): string {
  const text = invitation.trim();
  const isLink = text.includes('#vux-collab=');
  const token = isLink ? new URLSearchParams(text.slice(text.indexOf('#') + 1)).get('vux-collab') : text;
  const [, whole] = /^([\w-]{43})[^\w-]*$/.exec(token ?? '') ?? [];
  if (!whole) throw new Error('Введите ссылку или код приглашения.');
  return whole;
}

export const invitationLink = (origin: string, token: string) => `${origin}/#vux-collab=${encodeURIComponent(token)}`;
