import { Source } from 'graphql';

import { schemaOf } from './schema';

test.each(['input reqOrders { reg: String }', 'extend type Query { orders: Int }'])('two features with %s hear of each other', (text) => {
  const files = ['type Query', text, text].map((body, at) => new Source(body, `feature${at}/schema.graphql`));
  expect(() => schemaOf(files)).toThrow(/feature1\/schema.graphql:1(.|\n)*feature2\/schema.graphql:1/);
});
