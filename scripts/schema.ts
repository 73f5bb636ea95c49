/** Types for GraphQL documents, from the schema that the back office's feature folders make up together. */
import fs from 'node:fs';
import path from 'node:path';
import { minifyIntrospection, outputIntrospectionFile } from '@gql.tada/internal';
import { introspectionFromSchema } from 'graphql';

import { readSchema } from '@backoffice/server/schema';

const file = path.join(__dirname, '../src/core/server/graphql-env.d.ts');
const introspection = minifyIntrospection(introspectionFromSchema(readSchema()));
const text = outputIntrospectionFile(introspection, { fileType: file, shouldPreprocess: true });
// an unchanged file keeps its date, so that nothing is built again for it
if (!fs.existsSync(file) || fs.readFileSync(file, 'utf8') !== text) fs.writeFileSync(file, text);
