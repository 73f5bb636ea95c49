import { testOffice } from '@backoffice/server/testOffice';
import { answerOf } from '#/core/server/graphAnswer';
import { createGraphClient } from '#/core/server/graphClient';
import { graphql } from '#/core/server/graphql';

const office = testOffice();
const mutation = graphql('mutation ($appid: String) { ravklogout(appid: $appid) { status message } }');

test('only a status that means done is done; a lost, broken or empty answer has failed', async () => {
  const client = await createGraphClient();
  const answers = [
    { data: { ravklogout: { status: 1, message: null } } },
    { data: { ravklogout: { status: 0, message: 'Terkunci' } } },
    { data: { ravklogout: { status: null, message: null } } },
    { data: { ravklogout: null } },
    { data: null, errors: [{ message: 'broken' }] },
    '<html>',
  ];
  for (const body of answers) office.trouble({ match: 'ravklogout', does: 'answer', body });
  office.trouble({ match: 'ravklogout', does: 'lost' });
  const kinds = [];
  for (let turn = 0; turn <= answers.length; turn++) {
    const answer = await answerOf(client.mutate({ mutation, variables: { appid: '101' }, fetchPolicy: 'no-cache' }), 'ravklogout');
    kinds.push(answer.kind === 'refused' ? [answer.status, answer.message] : answer.kind);
  }
  expect(kinds).toEqual(['done', [0, 'Terkunci'], [null, ''], 'failed', 'failed', 'failed', 'failed']);
});
