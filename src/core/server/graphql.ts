import type { TypedDocumentNode } from '@apollo/client';
import { initGraphQLTada } from 'gql.tada';

import type { introspection } from './graphql-env';

/** Makes a document whose variables and answer are typed by the back office's schema. */
export const graphql = initGraphQLTada<{ introspection: introspection; scalars: { Json: unknown; Numeric: string | number } }>();

export type { ResultOf, VariablesOf } from 'gql.tada';

/** What the only root field of an answer holds. */
export type RootOf<A> = NonNullable<A[keyof A]>;

type FieldOf<T, F extends string> = T extends { [name in F]?: infer V } ? NonNullable<V> : never;

/** What a document's answer holds as its `data`, or under another name: `DataOf<typeof qOrderDetail>`. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type DataOf<D, F extends string = 'data'> = D extends TypedDocumentNode<infer A, any> ? FieldOf<RootOf<A>, F> : never;

/** One of the rows that it holds there. */
export type RowOf<D, F extends string = 'data'> = DataOf<D, F> extends readonly (infer R)[] ? NonNullable<R> : never;
