/** The token of an invitation, which people paste alone or as the whole link. */
export function invitationToken(invitation: string): string {
  const text = invitation.trim();
  const isLink = text.includes('#vux-collab=');
  const token = isLink ? new URLSearchParams(text.slice(text.indexOf('#') + 1)).get('vux-collab') : text;
  if (!token || !/^[\w-]{43}$/.test(token)) throw new Error('Введите ссылку или код приглашения.');
  return token;
}

export const invitationLink = (origin: string, token: string) => `${origin}/#vux-collab=${encodeURIComponent(token)}`;
