import fs from 'node:fs';
import path from 'node:path';
import { buildSchema, type GraphQLSchema } from 'graphql';

const root = path.join(__dirname, '..');

/** The folders of the back office that add something to it. */
export const featureFolders = (): string[] =>
  fs
    .readdirSync(root, { withFileTypes: true })
    .filter((entry) => entry.isDirectory() && fs.existsSync(path.join(root, entry.name, 'feature.ts')))
    .map((entry) => path.join(root, entry.name));

/** One schema from every feature folder's schema.graphql. `Numeric` is a number that some callers send as text. */
export function readSchema(): GraphQLSchema {
  const files = featureFolders().map((folder) => path.join(folder, 'schema.graphql'));
  const texts = files.filter((file) => fs.existsSync(file)).map((file) => fs.readFileSync(file, 'utf8'));
  return buildSchema(['type Query', 'type Mutation', 'scalar Numeric', ...texts].join('\n'));
}
