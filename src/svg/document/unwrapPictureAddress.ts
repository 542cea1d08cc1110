/** The address of a link. A picture that lies in it as Base64 loses the line breaks that drawing programs put there. */
export function unwrapPictureAddress(address: string): string {
  return /^\s*data:image\/[^,]*;base64,/i.test(address) ? address.replace(/\s+/g, '') : address;
}
