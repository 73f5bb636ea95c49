import { graphql } from '#/core/server/graphql';

export const mDashboardHome = graphql(`
  mutation DashboardHomeDokter($input: String) {
    mDashboardHomeIndex2(input: $input) {
      status
      message
      data {
        newPatientVisit
        oldPatientVisit
        totalPatientVisit
        totalPatient
        genderPatient
        mostDiagnosesLst
        mostDiagnosesBar
      }
      statistics
      grafiks
    }
  }
`);

export const mDashboardPendapatan = graphql(`
  mutation DashboardPendapatanDokter($input: String) {
    mDashboardPendapatanIndex(input: $input) {
      status
      message
      data {
        totalIncome
        bestSellingExamFee
      }
      statistics
      grafiks
    }
  }
`);
