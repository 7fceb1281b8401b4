// Issues one form after the other and tells each number as soon as the disk has answered, until it is killed.

#include "office.h"

#include <unistd.h>

int main()
{
    ask(OpenDisk, 0);
    for (;;) {
        const std::string number = ask(QueryInvoSection).substr(12, 8);
        const std::string text = issuingText(number, "20061020", 1);
        if (ask(MakeoutInvo, 0, 0, text.c_str()).size() != 144)
            return 1;
        if (write(STDOUT_FILENO, (number + "\n").c_str(), 9) != 9)
            return 1;
    }
}
