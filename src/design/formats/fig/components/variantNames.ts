/** What the name of a variant says, such as "Size=Large, State=Hover", by property. */
export function parseVariantName(name: string): Record<string, string> {
  const properties = name.split(',').filter((part) => part.includes('='));
  return Object.fromEntries(
    properties.map((part) => {
      const sign = part.indexOf('=');
      return [part.slice(0, sign).trim(), part.slice(sign + 1).trim()];
    }),
  );
}

export function formatVariantName(properties: Record<string, string>): string {
  return Object.entries(properties)
    .map(([property, value]) => `${property}=${value}`)
    .join(', ');
}
