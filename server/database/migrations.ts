/** The steps that lead from an empty file to today's tables, in order. A step that people's files have gone through never changes; a new one follows it. */
export const migrations = [
  `
  CREATE TABLE users (
    id TEXT PRIMARY KEY,
    email TEXT UNIQUE,
    password TEXT,
    username TEXT UNIQUE,
    avatarUrl TEXT,
    displayName TEXT NOT NULL DEFAULT '',
    bio TEXT NOT NULL DEFAULT '',
    telegramChannel TEXT NOT NULL DEFAULT '',
    acceptedTerms TEXT,
    revision INTEGER NOT NULL DEFAULT 0,
    createdAt TEXT NOT NULL
  ) STRICT;

  CREATE TABLE sessions (
    tokenHash TEXT PRIMARY KEY,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    expiresAt INTEGER NOT NULL
  ) STRICT;
  CREATE INDEX sessionsOfUser ON sessions (userId);

  CREATE TABLE handoffs (
    id TEXT PRIMARY KEY,
    challenge TEXT NOT NULL,
    expiresAt INTEGER NOT NULL,
    userId TEXT REFERENCES users ON DELETE CASCADE,
    isCancelled INTEGER NOT NULL DEFAULT 0
  ) STRICT;

  CREATE TABLE projects (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    version INTEGER NOT NULL,
    project TEXT NOT NULL,
    PRIMARY KEY (userId, id)
  ) STRICT;

  CREATE TABLE designs (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    version INTEGER NOT NULL,
    title TEXT NOT NULL,
    createdAt TEXT NOT NULL,
    updatedAt TEXT NOT NULL,
    bytes BLOB NOT NULL,
    PRIMARY KEY (userId, id)
  ) STRICT;

  CREATE TABLE publications (
    number INTEGER PRIMARY KEY AUTOINCREMENT,
    id TEXT NOT NULL UNIQUE,
    kind TEXT NOT NULL,
    authorId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    sourceId TEXT NOT NULL,
    status TEXT NOT NULL,
    title TEXT NOT NULL,
    description TEXT NOT NULL,
    searchText TEXT NOT NULL,
    details TEXT NOT NULL,
    content TEXT NOT NULL,
    UNIQUE (authorId, kind, sourceId)
  ) STRICT;
  CREATE INDEX publicationsOfKind ON publications (kind, number);

  CREATE TABLE saves (
    publicationId TEXT NOT NULL REFERENCES publications (id) ON DELETE CASCADE,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    PRIMARY KEY (publicationId, userId)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX savesOfUser ON saves (userId);

  CREATE TABLE counts (
    publicationId TEXT NOT NULL REFERENCES publications (id) ON DELETE CASCADE,
    action TEXT NOT NULL,
    visitor TEXT NOT NULL,
    userId TEXT REFERENCES users ON DELETE CASCADE,
    PRIMARY KEY (publicationId, action, visitor)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX countsOfVisitor ON counts (visitor);
  CREATE INDEX countsOfUser ON counts (userId);

  CREATE TABLE reports (
    publicationId TEXT NOT NULL REFERENCES publications (id) ON DELETE CASCADE,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    reason TEXT NOT NULL,
    PRIMARY KEY (publicationId, userId)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX reportsOfUser ON reports (userId);

  CREATE TABLE blockedAuthors (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    authorId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    PRIMARY KEY (userId, authorId)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX blocksOfAuthor ON blockedAuthors (authorId);
  `,
  // Projects and publications lie compressed, as answers carry them: "packed" makes a gzip file of a text.
  `
  CREATE TABLE packedProjects (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    version INTEGER NOT NULL,
    project BLOB NOT NULL,
    PRIMARY KEY (userId, id)
  ) STRICT;
  INSERT INTO packedProjects SELECT userId, id, version, packed(project) FROM projects ORDER BY rowid;
  DROP TABLE projects;
  ALTER TABLE packedProjects RENAME TO projects;

  ALTER TABLE publications ADD COLUMN byteLength INTEGER NOT NULL DEFAULT 0;
  ALTER TABLE publications ADD COLUMN packedContent BLOB NOT NULL DEFAULT x'';
  UPDATE publications SET byteLength = octet_length(content), packedContent = packed(content);
  ALTER TABLE publications DROP COLUMN content;
  ALTER TABLE publications RENAME COLUMN packedContent TO content;
  `,
];
