import { graphql } from '#/core/server/graphql';

export const mMainMenuWhiteList = graphql(`
  mutation MainMenuWhiteList($t: String) {
    mainMenuWhiteList(t: $t) {
      status
    }
  }
`);
