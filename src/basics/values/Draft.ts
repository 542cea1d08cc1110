/** A record while it is made, before anybody else has it. From then on it never changes. */
export type Draft<Made> = { -readonly [Field in keyof Made]: Made[Field] };
