import fs from 'node:fs';
import path from 'node:path';
import { buildASTSchema, concatAST, type GraphQLSchema, parse, Source } from 'graphql';
import { validateSDL } from 'graphql/validation/validate';

const root = path.join(__dirname, '..');

/** The folders of the back office that add something to it. */
export const featureFolders = (): string[] =>
  fs
    .readdirSync(root, { withFileTypes: true })
    .filter((entry) => entry.isDirectory() && fs.existsSync(path.join(root, entry.name, 'feature.ts')))
    .map((entry) => path.join(root, entry.name));

/**
 * One schema from all .graphql files of the back office; a mistake is told with the files and lines that it concerns. What
 * repeats a table is written by a schema.ts of the feature.
 */
export function readSchema(): GraphQLSchema {
  const names = fs.readdirSync(root, { recursive: true, encoding: 'utf8' }).filter((name) => name.endsWith('.graphql'));
  const written = featureFolders()
    .map((folder) => path.join(folder, 'schema.ts'))
    .filter((file) => fs.existsSync(file));
  return schemaOf([
    ...names.map((name) => new Source(fs.readFileSync(path.join(root, name), 'utf8'), `backoffice/${name}`)),
    // eslint-disable-next-line @typescript-eslint/no-require-imports
    ...written.map((file) => new Source(require(file).default as string, path.relative(path.dirname(root), file))),
  ]);
}

export function schemaOf(files: Source[]): GraphQLSchema {
  const document = concatAST(files.map((file) => parse(file)));
  const errors = validateSDL(document);
  if (errors.length) throw new Error(errors.join('\n\n'));
  return buildASTSchema(document, { assumeValidSDL: true });
}
