/** Types for GraphQL documents, from the schema that the back office's feature folders make up together. */
import fs from 'node:fs';
import path from 'node:path';
import { minifyIntrospection, outputIntrospectionFile } from '@gql.tada/internal';
import { introspectionFromSchema } from 'graphql';

import { readSchema } from '@backoffice/server/schema';

import { documentTypes } from './documentTypes';

const folder = path.join(__dirname, '../src/core/server');
/** An unchanged file keeps its date, so that nothing is built again for it. */
function write(name: string, text: string): void {
  const file = path.join(folder, name);
  if (!fs.existsSync(file) || fs.readFileSync(file, 'utf8') !== text) fs.writeFileSync(file, text);
}

const schema = readSchema();
const introspection = minifyIntrospection(introspectionFromSchema(schema));
write('graphql-env.d.ts', outputIntrospectionFile(introspection, { fileType: 'graphql-env.d.ts', shouldPreprocess: true }));
const { text, wrong } = documentTypes(schema);
write('graphql-documents.d.ts', text);
for (const line of wrong) console.error(line);
process.exitCode = wrong.length > 0 ? 1 : 0;
