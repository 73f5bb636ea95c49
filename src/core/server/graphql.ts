import { initGraphQLTada } from 'gql.tada';

import type { introspection } from './graphql-env';

/** Makes a document whose variables and answer are typed by the back office's schema. */
export const graphql = initGraphQLTada<{ introspection: introspection; scalars: { Json: unknown; Numeric: string | number } }>();

export type { ResultOf, VariablesOf } from 'gql.tada';
