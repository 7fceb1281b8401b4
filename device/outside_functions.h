#pragma once

#include "device/outside_library.h"
#include "softdisk/crc.h"
#include "softdisk/taxcontrol.h"
#include "softdisk/tripledes.h"

// Every outside function, by the name under which the program calls it.
namespace outside {

inline Library taxControlLibrary{"TaxControl"};
inline Library cipherLibrary{"TripleDes"};
inline Library checksumLibrary{"crc"};

inline Function<decltype(OpenDisk)> opendisk{taxControlLibrary, "OpenDisk"};
inline Function<decltype(CloseDisk)> closedisk{taxControlLibrary, "CloseDisk"};
inline Function<decltype(GetCurStatus)> getcurstatus{taxControlLibrary, "GetCurStatus"};
inline Function<decltype(GetClock)> getclock{taxControlLibrary, "GetClock"};
inline Function<decltype(ReadManageData)> readmanagedata{taxControlLibrary, "ReadManageData"};
inline Function<decltype(GetExeResult)> getexeresult{taxControlLibrary, "GetExeResult"};
inline Function<decltype(CheckPIN)> checkpin{taxControlLibrary, "CheckPIN"};
inline Function<decltype(ModifyPIN)> modifypin{taxControlLibrary, "ModifyPIN"};
inline Function<decltype(QuerySpace)> queryspace{taxControlLibrary, "QuerySpace"};
inline Function<decltype(UpdateLoginInfo)> updatelogininfo{taxControlLibrary, "UpdateLoginInfo"};
inline Function<decltype(SelectTaxApp)> selecttaxapp{taxControlLibrary, "SelectTaxApp"};
inline Function<decltype(QueryCurTaxApp)> querycurtaxapp{taxControlLibrary, "QueryCurTaxApp"};
inline Function<decltype(GetLastErr)> getlasterr{taxControlLibrary, "GetLastErr"};
inline Function<decltype(MakeoutInvo)> makeoutinvo{taxControlLibrary, "MakeoutInvo"};
inline Function<decltype(BlankoutInvo)> blankoutinvo{taxControlLibrary, "BlankoutInvo"};
inline Function<decltype(RecordInvo)> recordinvo{taxControlLibrary, "RecordInvo"};
inline Function<decltype(QueryInvoSection)> queryinvosection{taxControlLibrary, "QueryInvoSection"};
inline Function<decltype(QueryLastInvoDetail)> querylastinvodetail{taxControlLibrary, "QueryLastInvoDetail"};
inline Function<decltype(ReadInvoDetail)> readinvodetail{taxControlLibrary, "ReadInvoDetail"};
inline Function<decltype(GetSignature)> getsignature{taxControlLibrary, "GetSignature"};
inline Function<decltype(SendCtlData)> sendctldata{taxControlLibrary, "SendCtlData"};
inline Function<decltype(GetInvoStatus)> getinvostatus{taxControlLibrary, "GetInvoStatus"};
inline Function<decltype(QueryInvoUsed)> queryinvoused{taxControlLibrary, "QueryInvoUsed"};
inline Function<decltype(QueryCurSum)> querycursum{taxControlLibrary, "QueryCurSum"};
inline Function<decltype(QuerySubUser)> querysubuser{taxControlLibrary, "QuerySubUser"};
inline Function<decltype(QueryAllInvoType)> queryallinvotype{taxControlLibrary, "QueryAllInvoType"};
inline Function<decltype(QueryCurInvoType)> querycurinvotype{taxControlLibrary, "QueryCurInvoType"};
inline Function<decltype(SelectInvoType)> selectinvotype{taxControlLibrary, "SelectInvoType"};
inline Function<decltype(QueryCurInvoTemp)> querycurinvotemp{taxControlLibrary, "QueryCurInvoTemp"};
inline Function<decltype(ReadLastDeclareDate)> readlastdeclaredate{taxControlLibrary, "ReadLastDeclareDate"};
inline Function<decltype(SetRTCTime)> setrtctime{taxControlLibrary, "SetRTCTime"};
inline Function<decltype(ReadRTCInvoice)> readrtcinvoice{taxControlLibrary, "ReadRTCInvoice"};
inline Function<decltype(WriteRTCInvoice)> writertcinvoice{taxControlLibrary, "WriteRTCInvoice"};
inline Function<decltype(WriteDeclareData)> writedeclaredata{taxControlLibrary, "WriteDeclareData"};
inline Function<decltype(ReadBuyInvoInfo)> readbuyinvoinfo{taxControlLibrary, "ReadBuyInvoInfo"};
inline Function<decltype(ReadCtlData)> readctldata{taxControlLibrary, "ReadCtlData"};
inline Function<decltype(ReadLoginInfo)> readlogininfo{taxControlLibrary, "ReadLoginInfo"};
inline Function<decltype(WriteCheckInvoDetail)> writecheckinvodetail{taxControlLibrary, "WriteCheckInvoDetail"};
inline Function<decltype(GetRTCTime)> getrtctime{taxControlLibrary, "GetRTCTime"};
inline Function<decltype(ReadRTCDeclareData)> readrtcdeclaredata{taxControlLibrary, "ReadRTCDeclareData"};
inline Function<decltype(Asc2Hex)> asc2hex{taxControlLibrary, "Asc2Hex"};
inline Function<decltype(Hex2Asc)> hex2asc{taxControlLibrary, "Hex2Asc"};
inline Function<decltype(Int2Hex)> int2hex{taxControlLibrary, "Int2Hex"};
inline Function<decltype(Hex2Int)> hex2int{taxControlLibrary, "Hex2Int"};

inline Function<decltype(DesEn)> desen{cipherLibrary, "DesEn"};
inline Function<decltype(DesDe)> desde{cipherLibrary, "DesDe"};

inline Function<decltype(::crccheck)> crccheck{checksumLibrary, "crccheck"};

}
